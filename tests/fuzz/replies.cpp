// Reads whatever comes as a reply of the server, in every way in which the game reads replies.
#include <cstdint>
#include <cstdlib>
#include <string>

#include "GameLibs/Core/Reply.h"

namespace {

constexpr const char* kSeparators[] = {"\n-\n", "#-#", "@", "_", ":", ".", "$$", "$", "#t"};

void read(const Row& row, const char* const* separator)
{
    for (std::size_t column = 0; column <= row.size(); ++column) {
        row.lines(column);
        row.numbers(column, "_");
        row.id(column);
        row.decimal(column);
        row.date(column);
        if (row.count(column, 9) > row.size()) std::abort();
        for (const char* const* next = separator; next != std::end(kSeparators); ++next) {
            const Row list = row.list(column, *next);
            if (list.size() > 1) read(list, next + 1);
        }
    }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    const std::string text(reinterpret_cast<const char*>(bytes), size);
    const Reply reply(text);
    read(reply, kSeparators);

    std::string joined(reply.text(0));
    for (std::size_t field = 1; field < reply.size(); ++field) {
        joined.append(",").append(reply.text(field));
    }
    if (joined != text) std::abort();
    return 0;
}

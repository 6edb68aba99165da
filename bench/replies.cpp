// Reading every column of a long reply, against cutting it into lists of texts first.
#include <cstdio>

#include "GameLibs/Core/Reply.h"
#include "bench/Bench.h"

namespace {

constexpr int kTimes = 20;
constexpr std::size_t kLength = 5'000'000;

// Like the owned monsters: numbers, a name and a date.
std::string longReply()
{
    std::string reply = "1";
    for (int i = 0; reply.size() < kLength; ++i) {
        reply += "," + std::to_string(i) + "@104@99@12@0@2026-12-26 05:45:29@ノワール@1_4_7";
    }
    return reply;
}

std::vector<std::string> cut(const std::string& text, char separator)
{
    std::vector<std::string> pieces;
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(separator, start)) != text.npos; start = end + 1) {
        pieces.push_back(text.substr(start, end - start));
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

}  // namespace

int main()
{
    const std::string text = longReply();
    std::size_t letters = 0;
    const double reading = milliseconds(kTimes, [&] {
        const Reply reply(text);
        for (std::size_t field = 0; field < reply.size(); ++field) {
            const Row row = reply.list(field, "@");
            for (std::size_t column = 0; column < row.size(); ++column) {
                letters += row.text(column).size();
            }
        }
    });
    const double cutting = milliseconds(kTimes, [&] {
        for (const std::string& field : cut(text, ',')) {
            for (const std::string& column : cut(field, '@')) {
                letters -= column.size();
            }
        }
    });
    std::printf("replies: %.2f of cutting into texts first (%.1f ms, %.1f ms)%s\n",
                reading / cutting, reading, cutting, letters == 0 ? "" : ", NOT ALIKE");
}

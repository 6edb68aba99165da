#include "Classes/MasterData/DialogData.h"

#include <cstdint>

#include "GameLibs/Core/Reply.h"

namespace {

// From a line's speaker on.
constexpr std::size_t kDisplay = 1;
constexpr std::size_t kText = 2;

}  // namespace

Talks readTalks(const Reply& reply, std::size_t firstSpeaker)
{
    Talks talks;
    for (const Row& record : reply.records(1)) {
        std::vector<_DialogData> lines;
        for (std::size_t i = firstSpeaker; i + kText < record.size(); i += 4) {
            // Only the low byte of the display value counts.
            const auto display = static_cast<std::uint8_t>(record.number(i + kDisplay));
            lines.push_back({
                .speaker = record.number(i),
                .display = display,
                .text = record.lines(i + kText),
                .expression = record.list(i, "_").number(1),  // the speaker "10_2" has expression 2
            });
        }
        talks.insert_or_assign(record.id(0), std::move(lines));
    }
    return talks;
}

Content talkContent(std::size_t firstSpeaker)
{
    return Content::such([firstSpeaker](const Reply& reply) {
        const std::size_t pieces = reply.list(reply.size() - 1, "@").size();
        return pieces <= firstSpeaker || pieces > firstSpeaker + kText;
    });
}

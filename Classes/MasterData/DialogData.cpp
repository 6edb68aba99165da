#include "Classes/MasterData/DialogData.h"

#include <cstdint>

#include "GameLibs/Core/Reply.h"

Talks readTalks(const Reply& reply, std::size_t firstSpeaker)
{
    Talks talks;
    for (const Row& record : reply.records(1)) {
        std::vector<_DialogData> lines;
        for (std::size_t i = firstSpeaker; i + 2 < record.size(); i += 4) {
            // Only the low byte of the display value counts.
            const auto display = static_cast<std::uint8_t>(record.number(i + 1));
            lines.push_back({
                .speaker = record.number(i),
                .display = display,
                .text = record.lines(i + 2),
                .expression = record.list(i, "_").number(1),  // the speaker "10_2" has expression 2
            });
        }
        talks.insert_or_assign(record.id(0), std::move(lines));
    }
    return talks;
}

#include "GameLibs/Core/Content.h"

#include <utility>

#include "GameLibs/Core/Reply.h"

namespace {

// Only the end of a reply can be missing, so only the last record is measured.
bool endsWith(const Reply& reply, std::size_t field, std::size_t pieces)
{
    return reply.list(field, "@").size() >= pieces;
}

}  // namespace

Content Content::fields(std::size_t count)
{
    return Content([count](const Reply& reply) { return reply.size() > count; });
}

Content Content::values(std::size_t count)
{
    return Content([count](const Reply& reply) { return reply.reaches(count); });
}

Content Content::record(std::size_t pieces)
{
    return Content([pieces](const Reply& reply) { return endsWith(reply, 2, pieces); });
}

Content Content::foundRecord(std::size_t pieces)
{
    return Content(
        [pieces](const Reply& reply) { return reply.countsNone() || endsWith(reply, 2, pieces); });
}

Content Content::counted(std::size_t first, std::size_t pieces, std::size_t more)
{
    return Content([=](const Reply& reply) {
        const int count = reply.number(1);
        if (reply.countsNone() || count < 0) return true;
        if (count == 0) return false;
        const std::size_t last = first + static_cast<std::size_t>(count) - 1;
        if (reply.size() <= last + more) return false;
        return reply.text(last).empty() || endsWith(reply, last, pieces);
    });
}

Content Content::records(std::size_t first, std::size_t pieces, std::size_t least)
{
    return Content([=](const Reply& reply) {
        // Field 1 may count the records. A list that says 0 there needn't go on.
        const bool isCountedEmpty = least == 0 && first > 1 && reply.countsNone();
        if (reply.size() < first + least) return isCountedEmpty;
        const std::size_t last = reply.size() - 1;
        return last < first || reply.text(last).empty() || endsWith(reply, last, pieces);
    });
}

Content Content::countedPieces()
{
    return Content([](const Reply& reply) {
        const int count = reply.number(1);
        return reply.countsNone() || count < 0 ||
               (count > 0 && std::cmp_greater_equal(reply.list(2, "@").size(), count));
    });
}

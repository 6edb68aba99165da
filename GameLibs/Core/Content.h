#pragma once

#include <cstddef>
#include <functional>
#include <utility>

class Reply;

// What a success holds besides its result code. A proxy or a dying server may send less, which must
// not pass for an empty list or a zero: see Request::reply. Ask only for what the caller can't do
// without, for a server may leave out what is empty at the end of its reply.
class Content
{
public:
    using Check = std::function<bool(const Reply&)>;

    // The script only acknowledges the request, some with a bare "OK".
    static Content none() { return Content({}); }
    // So many fields. They may be empty, as the list of an empty shop is.
    static Content fields(std::size_t count);
    // So many fields, the last of which has a value. It may be empty if the reply goes on after it,
    // as where the player has no row in the server's table yet.
    static Content values(std::size_t count);
    // In field 2 a record of so many pieces.
    static Content record(std::size_t pieces);
    // The same, unless field 1 says with a 0 that there is no such record.
    static Content foundRecord(std::size_t pieces);
    // From the field `first` on as many records as field 1 counts, and then `more` fields. Without
    // records they may be missing. The last record may be empty, as where a table ends with an
    // empty line.
    static Content counted(std::size_t first, std::size_t pieces, std::size_t more = 0);
    // From the field `first` on any number of records, but no fewer than `least`.
    static Content records(std::size_t first, std::size_t pieces, std::size_t least = 0);
    // In field 1 the number of pieces in field 2, which may be missing when there are none.
    static Content countedPieces();
    // Anything else.
    static Content such(Check isWhole) { return Content(std::move(isWhole)); }

    bool isNone() const { return !_isWhole; }
    bool isWholeIn(const Reply& reply) const { return isNone() || _isWhole(reply); }

private:
    explicit Content(Check isWhole) : _isWhole(std::move(isWhole)) {}

    Check _isWhole;
};

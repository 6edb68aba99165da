#pragma once

// The game's copy of a table that the server keeps. It is requested, then polled once a frame until
// the reply has arrived; until then the old content stays.
class ServerTable
{
public:
    virtual ~ServerTable() = default;

    virtual void select(bool ignoresCommonProcessing = false) = 0;
    // Returns true while no reply is awaited.
    virtual bool checkSelect() = 0;

    // True once the table has arrived at least once, even if it is empty.
    bool isLoaded() const { return _loaded; }

protected:
    bool _loaded = false;
};

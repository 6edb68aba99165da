#pragma once

// Something that the server keeps and the game has a copy of. It is asked for, and then looked
// after once a frame until the answer is in; what was there before stays for as long.
class ServerTable
{
public:
    virtual ~ServerTable() = default;

    virtual void select(bool ignoresCommonProcessing = false) = 0;
    // True while nothing is waited for.
    virtual bool checkSelect() = 0;

    // Has it come at least once? It may be empty all the same.
    bool isLoaded() const { return _loaded; }

protected:
    bool _loaded = false;
};

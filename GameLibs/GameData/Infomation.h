#pragma once

#include <cstddef>
#include <ctime>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"

// The server's notices to the players. The device remembers which notices have been read, and in
// which version.
class Infomation
{
public:
    struct InfoData
    {
        int id = 0;
        int version = 0;
        int displayKind = 0;  // 0: shown as a dialogue; any other: as a plain page
        std::string date;     // "YYYY:MM:DD"
        std::string time;     // "hh:mm:ss"
        std::string title;
        std::vector<std::string> body;

        std::time_t published() const;
        // Whether the player has ever opened this notice, in any version.
        bool wasOpened() const;
        bool operator==(const InfoData&) const = default;
    };

    void createInfoData();
    // Poll once a frame: true when the notices have arrived.
    bool checkInfoRequestData();

    // The notices in the server's order, newest first.
    const std::vector<InfoData>& infoList() const { return _infoList; }
    // Marks a notice as read.
    void readInfo(std::size_t index);

private:
    std::vector<InfoData> _infoList;
    Exchange _exchange{"/info/info.php", "Infomation", Content::counted(2, 6)};
};

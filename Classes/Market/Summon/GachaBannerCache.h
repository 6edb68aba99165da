#pragma once

#include <map>
#include <set>
#include <string>

#include "GameLibs/Core/HttpConnection.h"

// In the writable folder: the catalogue's banners and pickup pictures.
inline constexpr char kGachaBannerFolder[] = "image/gacha/";

// Keeps the catalogue's banners on the device: fetches those that are missing, and deletes those
// that the server no longer names. A name that is no plain file name is ignored, whether it comes
// from the server or from the list on the device.
class GachaBannerCache
{
public:
    void connectGacheBanner(const std::set<std::string>& names);
    // Poll once a frame. Returns true when no banner is pending. A banner whose download has failed
    // is requested again at the next visit.
    bool checkConnectGachaBanner();

private:
    void replaceList() const;

    std::set<std::string> _wanted;
    std::map<std::string, PictureExchange> _pending;  // by name
    bool _isRunning = false;
};

#pragma once

#include <set>
#include <string>

// In the writable folder: the catalogue's banners and pickup pictures.
inline constexpr char kGachaBannerFolder[] = "image/gacha/";

// Keeps the catalogue's banners on the device: fetches those that are missing, and deletes those
// that an earlier visit fetched and nobody wants any more. A name that is no plain file name is
// ignored, whether it comes from the server or from the list on the device.
class GachaBannerCache
{
public:
    void connectGacheBanner(const std::set<std::string>& names);
    // Once a frame: true when all have come. One that can't be had is asked for at the next visit.
    bool checkConnectGachaBanner();

private:
    bool createGachaBannerData(const std::string& name) const;
    void replaceList() const;

    std::set<std::string> _wanted;
    std::set<std::string> _pending;
    bool _isRunning = false;
};

#pragma once

#include <set>
#include <string>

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
    bool createGachaBannerData(const std::string& name) const;
    void replaceList() const;

    std::set<std::string> _wanted;
    std::set<std::string> _pending;
    bool _isRunning = false;
};

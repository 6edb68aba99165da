#include "GameLibs/Common/ContentsBanner.h"

#include <algorithm>
#include <set>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/FetchedFiles.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Widgets/Binary.h"
#include "engine/Display.h"
#include "engine/Log.h"

using namespace engine;

namespace {

const std::string kFolder = "image/UI/contentsBanner/";
constexpr char kListFile[] = "contents_banner_download.txt";

constexpr float kBottom = 5;               // points below the banners
constexpr float kFadeSeconds = 0.75f;      // to appear, and to vanish
constexpr float kShortestInterval = 0.1f;  // seconds
constexpr float kStretch = 1.5f;           // for intervals longer than both fades
constexpr int kTouchPriority = -1;

// Shows the banners in turn, each for the same time. A single banner just stays.
class Carousel : public Node
{
public:
    explicit Carousel(const std::vector<_contentsBannerImageData>& banners);

    bool isEmpty() const { return _shown.empty(); }
    void start(float delay, float interval);

    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override { _pressed = false; }

private:
    struct Shown
    {
        Sprite* sprite;
        std::string link;
    };

    const Shown& current() const { return _shown[_viewIndex]; }
    void bannerFadeInStart();
    void bannerChangeSchedule();

    std::vector<Shown> _shown;
    std::size_t _viewIndex = 0;
    bool _busy = true;  // a fade is running, so touches are ignored
    bool _pressed = false;
};

// A banner without a picture is left out.
Carousel::Carousel(const std::vector<_contentsBannerImageData>& banners)
{
    for (const _contentsBannerImageData& banner : banners) {
        const auto sprite = Binary::createSprite(kFolder + banner.imageName, true);
        if (!sprite) continue;
        sprite->setAnchor(0.5f, 0);
        sprite->setPosition(display().windowSize().width / 2, kBottom);
        sprite->setOpacity(0);
        _shown.push_back({add(sprite), banner.linkUrl});
    }
    receiveTouches(kTouchPriority, true);
}

void Carousel::start(float delay, float interval)
{
    run(sequence(wait(delay), call(this, [this] { bannerFadeInStart(); }), wait(kFadeSeconds),
                 call(this, [this, interval] {
                     if (_shown.size() > 1) schedule(&Carousel::bannerChangeSchedule, interval);
                 })));
}

void Carousel::bannerFadeInStart()
{
    current().sprite->run(sequence(fadeIn(kFadeSeconds), call(this, [this] { _busy = false; })));
}

// A banner under a finger stays for another interval.
void Carousel::bannerChangeSchedule()
{
    if (_busy || _pressed) return;
    _busy = true;
    current().sprite->run(sequence(fadeOut(kFadeSeconds), call(this, [this] {
                                       _viewIndex = (_viewIndex + 1) % _shown.size();
                                       bannerFadeInStart();
                                   })));
}

bool Carousel::touchBegan(const Touch& touch)
{
    _pressed = !_busy && current().sprite->holds(touch.position);
    return _pressed;
}

void Carousel::touchEnded(const Touch& touch)
{
    _pressed = false;
    const auto& [sprite, link] = current();
    if (sprite->holds(touch.position) && !link.empty()) ObjCMyStd::openURL(link);
}

}  // namespace

std::size_t bannerHit(const std::vector<_contentsBannerImageData>& banners, int number)
{
    std::int64_t left = number;
    for (std::size_t i = 0; i < banners.size(); ++i) {
        left -= banners[i].weight;
        if (left < 0) return i;
    }
    return banners.size() - 1;
}

ContentsBanner& ContentsBanner::getInstance()
{
    static auto* const banners = new ContentsBanner;
    return *banners;
}

bool ContentsBanner::checkAndRequestBannerLoad()
{
    switch (_loadState) {
        case Step::Start:
            requestGetBannerData();
            _loadState = Step::List;
            return false;
        case Step::List:
            if (!checkRequestGetBannerData()) return false;
            requestGetBannerImage();
            _loadState = Step::Pictures;
            return false;
        case Step::Pictures:
            if (!_pictures->check()) return false;
            _loadState = Step::Start;
            return true;
    }
    return true;
}

void ContentsBanner::requestGetBannerData()
{
    _bannerDataList.clear();
    _viewBannerList.clear();
    _bannerStop = true;
    _exchange.ask();
}

bool ContentsBanner::checkRequestGetBannerData()
{
    return _exchange.check([this](const Reply& reply) { read(reply); });
}

// Starts fetching the pictures that the device lacks.
void ContentsBanner::requestGetBannerImage()
{
    const auto keep = [](const std::string& name, const std::string& picture) {
        keepPicture(kFolder + name, picture);
    };
    _pictures->start("/resource/contents_banner_download/image/",
                     _bannerStop ? std::vector<std::string>() : makeDownloadList(), keep,
                     Fetcher::Missing::Skip);
}

// Field 1 counts the banners, which follow. After them come the number to show, the interval in
// seconds and the stop flag.
void ContentsBanner::read(const Reply& reply)
{
    if (reply.number(1) <= 0) return;
    const std::size_t end = 2 + std::min<std::size_t>(reply.id(1), reply.size());
    for (std::size_t i = 2; i < end; ++i) {
        const Row row = reply.list(i, "@");
        if (!isFileName(row.text(0))) continue;
        _bannerDataList.push_back(
            {std::string(row.text(0)), std::string(row.text(1)), row.number(2)});
    }
    _viewCount = reply.number(end);
    _changeInterval = static_cast<float>(reply.decimal(end + 1));
    const bool isCutShort = end >= reply.size();
    _bannerStop = isCutShort || reply.flag(end + 2);
}

// Returns the pictures to fetch, and deletes those of banners that the server no longer lists.
std::vector<std::string> ContentsBanner::makeDownloadList() const
{
    const std::string text = CPPMyStd::readFile(kListFile).value_or("");
    const auto saved = CPPMyStd::split(text, "\n");
    std::vector<std::string> missing;
    std::set<std::string_view> listed;
    std::string list;
    for (const _contentsBannerImageData& banner : _bannerDataList) {
        const std::string& name = banner.imageName;
        const bool isSaved = std::find(saved.begin(), saved.end(), name) != saved.end();
        if (!isSaved || CPPMyStd::getFileSize(kFolder + name) < 1) missing.push_back(name);
        listed.insert(name);
        list += name + '\n';
    }
    for (const std::string_view name : saved) {
        if (isFileName(name) && !listed.contains(name)) {
            log("delete : %s", std::string(name).c_str());
            CPPMyStd::deleteFile(kFolder + std::string(name));
        }
    }
    CPPMyStd::writeFile(kListFile, list);
    return missing;
}

void ContentsBanner::setViewBanner(int count)
{
    _viewBannerList.clear();
    if (!showsBanners()) return;
    std::vector<_contentsBannerImageData> left = _bannerDataList;
    for (int i = count > 0 ? count : _viewCount; i > 0 && !left.empty(); --i) {
        const int number = CPPMyStd::randInt(1, 10) * CPPMyStd::randInt(1, 10);
        const auto chosen = left.begin() + static_cast<std::ptrdiff_t>(bannerHit(left, number));
        _viewBannerList.push_back(*chosen);
        left.erase(chosen);
    }
}

void ContentsBanner::addBannerFadeIn(Node& layer, int z, float delay) const
{
    if (!showsBanners()) return;
    const auto carousel = make<Carousel>(_viewBannerList);
    if (carousel->isEmpty()) return;
    const float stretch = _changeInterval > 2 * kFadeSeconds ? kStretch : 1;
    carousel->start(delay, std::max(kShortestInterval, _changeInterval * stretch));
    layer.add(carousel, z, z);
}

#include "Classes/Market/Summon/SummonMonsterCatalog.h"

#include <algorithm>

#include "Classes/Market/Summon/GachaBannerCache.h"
#include "Classes/Market/Summon/SummonButton.h"
#include "Classes/Market/Summon/SummonPoster.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/FlickSlide.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Background kBlackBackground{0};

// On the stage. Distances are in points.
constexpr float kArrowX = 0.4f;  // of the window's width, from the middle
constexpr float kArrowSwing = 20;
constexpr float kArrowSeconds = 0.5f;
constexpr float kDotsBelowHeader = 128.34f;

constexpr float kTradeBelowHeader = 120.06f;
constexpr float kTradeFromRight = 0.7f;  // of the button's own width
constexpr Color kPressedTint{125, 125, 125};

// Heights of the middles, as parts of the space between footer and stage.
constexpr float kPosterYPart = 0.65f;
constexpr float kButtonYPart = 0.15f;

constexpr Vec kContentsFromCorner{0.6f, 0.75f};  // in parts of the button's size
constexpr SummonButtonLook kButtonLook{picture::kRow, purpleText(18), 20, 0.25f};

Vec belowStage(const Node& screen, float part)
{
    return {screen.size().width / 2, kFooterHeight + (stageBottom() - kFooterHeight) * part};
}

Ref<Sprite> createTradeIcon(Color tint)
{
    const Ref<Sprite> icon = createPicture("iconStatusTitle.png");
    icon->setColor(tint);
    return icon;
}

}  // namespace

void SummonMonsterCatalog::init()
{
    _stage->removeCharacter(kEverybody);
    _stage->removeHeadLine();
    _stage->removeCharacterFaceUp();
    _stage->resetBg(kBlackBackground);
    _menu = add(make<Menu>(), 1);

    _pages = presentPages();
    if (!_pages.empty()) {
        const int page = startPage();
        addCarousel(page);
        addDots();
        addPoster();
        onFlickChanged(page);
    }
    if (_summon.holding.isTradeOpen()) addTradeButton();
    resumeAfterResults();
}

std::vector<BannerData> SummonMonsterCatalog::presentPages() const
{
    return _summon.uiData.createViewUIData(_game.settings.collaboGacha, _master.monsters,
                                           _game.getSystemTime());
}

// The page of the summon that the player wants again, or else the first.
int SummonMonsterCatalog::startPage() const
{
    if (!_summon.again) return 0;
    const auto page = std::ranges::find(_pages, _summon.again->single(), &BannerData::gacha);
    return page == _pages.end() ? 0 : static_cast<int>(page - _pages.begin());
}

// --- The screen, from the top down

void SummonMonsterCatalog::addCarousel(int page)
{
    std::vector<std::string> images;
    for (const BannerData& banner : _pages) {
        images.push_back(banner.image);
    }
    Node* const layer = untilLeft(_stage->add(make<Node>()));
    _carousel = layer->add(FlickSlide::create(kGachaBannerFolder, images, page, true));
    _carousel->onFlickMoveBegin({this, [this](int) { _poster->setRotates(false); }});
    _carousel->onFlickMoveEnded({this, [this](int) { _poster->setRotates(true); }});
    _carousel->onFlickChanged({this, [this](int shown) { onFlickChanged(shown); }});

    for (const float side : {-1.0f, 1.0f}) {
        Sprite* const arrow =
            addPicture(*layer, "bannerArrow.png", {side * kArrowX * size().width, 0});
        arrow->setFlipX(side < 0);
        arrow->run(swingForever(kArrowSeconds, {side * kArrowSwing, 0}));
    }
}

void SummonMonsterCatalog::addDots()
{
    _dots = addAt(*this, make<PageDots>(_pages.size(), PageDots::Align::OffCentre),
                  {size().width / 2, size().height - kHeaderHeight - kDotsBelowHeader});
}

void SummonMonsterCatalog::addTradeButton()
{
    const auto button =
        make<MenuItem>(MenuItem::Look{createTradeIcon(kWhite), createTradeIcon(kPressedTint)},
                       Call<>{this, [this] {
                                  if (takesPress()) pushTrade();
                              }});
    const float width = button->size().width;
    addAt(*_menu, button,
          {size().width - kTradeFromRight * width,
           size().height - kHeaderHeight - kTradeBelowHeader});
    addLabel(*button, generalText("ClearingHouse"), whiteText(11), {width / 2, 0}, pivot::kBottom,
             1);
}

void SummonMonsterCatalog::addPoster()
{
    _poster = addAt(*this, make<SummonPoster>(), belowStage(*this, kPosterYPart));
    MenuItem* const contents = addButton(*_poster->add(make<Menu>()), {"contentsCheckButton.png"},
                                         {}, {this, [this] { pushContentsCheck(); }});
    contents->setPosition(LayoutUtility::placeOn(*_poster, pivot::kTopRight) -
                          LayoutUtility::placeOn(*contents, kContentsFromCorner));
}

// --- The shown page

const BannerData& SummonMonsterCatalog::shownPage() const
{
    return _pages[static_cast<std::size_t>(_carousel->page())];
}

void SummonMonsterCatalog::onFlickChanged(int page)
{
    _dots->show(static_cast<std::size_t>(page));
    _poster->setPickups(shownPage().pickups);
    createSummonButton();
}

void SummonMonsterCatalog::createSummonButton()
{
    const LotGachaData gacha = shownPage().gacha;
    _menu->remove(_summonButton);
    _summonButton = _menu->add(LayoutUtility::createPushScaleMenuItem(
        MenuItem::Look{createSummonPlate(gacha, kButtonLook),
                       createSummonPlate(gacha, kButtonLook)},
        {this,
         [this, gacha] {
             if (!takesPress()) return;
             // The monsters on the poster may have been there for a limited time only.
             if (presentPages() != _pages) return openScreen(place::kSummonMonsterLoading);
             pushSummon(gacha);
         }},
        belowStage(*this, kButtonYPart)));
}

bool SummonMonsterCatalog::takesPress() const
{
    return isUndisturbed() && !(_carousel && _carousel->isMoving());
}

void SummonMonsterCatalog::pushContentsCheck()
{
    if (!takesPress()) return;
    const LotGachaData& gacha = shownPage().gacha;
    std::string address =
        HttpConnection::createURL("/gacha/gachaDetail.php") + "?id=" + std::to_string(gacha.kind());
    if (gacha.slot > 0) address += "&collabo_slot=" + std::to_string(gacha.slot);
    baseLayer().add(WebViewWrapper::create(address, {}));
}

#include "Classes/Startup/TitleParts.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Common/ContentsBanner.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Heights, as parts of the window's.
constexpr float kMascotYPart = 0.82f;
constexpr float kLogoYPart = 0.75f;
constexpr float kPromptYPart = 0.55f;
constexpr float kMakerAboveAdPart = 0.15f;
constexpr float kMakerAboveBannersPart = 0.18f;

constexpr float kSubLogoDrop = 35;  // from the logo's middle to the ribbon's top
constexpr float kVersionXPart = 0.15f;
constexpr float kMakerXPart = 0.85f;

constexpr int kDarknessZ = 128;
constexpr int kFadeStep = 17;  // opacity a frame
constexpr float kRibbonFrames = 15;
constexpr float kBlinkSeconds = 1;  // to appear, and to vanish

// The quiver of a part that has just arrived, weaker with each swing.
class Swing
{
public:
    explicit Swing(float degrees) : _degreesPerFrame(degrees) {}

    // Returns the change of scale for this frame; 0 once the part is still.
    float next()
    {
        constexpr float kFadeAway = 0.011f;
        _angle += _degreesPerFrame;
        if (_angle >= 360) {
            _angle -= 360;
            _strength = std::max(0.0f, _strength - kFadeAway);
        }
        return std::sin(radians(_angle)) * _strength;
    }
    bool isStill() const { return _strength == 0; }

private:
    const float _degreesPerFrame;
    float _angle = 0;
    float _strength = 0.03f;
};

class FadeInAnime : public BaseAnime
{
public:
    explicit FadeInAnime(Node& title)
        : _darkness(title.add(make<ColorLayer>(kBlack, 255), kDarknessZ))
    {
    }
    void enable(bool finished) override { _darkness->setVisible(!finished); }
    bool proc() override
    {
        if (_darkness->opacity() > kFadeStep) {
            _darkness->setOpacity(static_cast<std::uint8_t>(_darkness->opacity() - kFadeStep));
            return false;
        }
        _darkness->setVisible(false);
        return true;
    }

private:
    Node* _darkness;
};

// A part that is one picture.
class PictureAnime : public BaseAnime
{
protected:
    PictureAnime(Node& title, const char* image) : _picture(title.add(createPicture(image)))
    {
        _picture->setVisible(false);
    }

    Sprite* _picture;
};

// The mascot drops in, faster and faster, and is squeezed by the landing.
class FernandesAnime : public PictureAnime
{
public:
    explicit FernandesAnime(Node& title)
        : PictureAnime(title, "t_Fernandes.png"),
          _ground(title.size().height * kMascotYPart - _picture->size().height / 2)
    {
        _picture->setAnchor(0.5f, 0);
        _picture->setPosition(title.size().width / 2, title.size().height);
    }
    void enable(bool finished) override
    {
        _picture->setVisible(true);
        if (finished) rest();
    }
    bool proc() override
    {
        const Vec place = _picture->position();
        if (place.y > _ground) {
            constexpr float kAcceleration = 1.2f;
            _picture->setPosition(place.x, std::max(_ground, place.y - _speed));
            _speed *= kAcceleration;
            return false;
        }
        const float stretch = _swing.next();
        _picture->setScale(_picture->scaleX() + stretch, _picture->scaleY() - stretch);
        if (_swing.isStill()) rest();
        return _swing.isStill();
    }

private:
    void rest()
    {
        _picture->setPosition(_picture->position().x, _ground);
        _picture->setScale(1);
    }

    const float _ground;  // the height at which the mascot lands
    float _speed = 1;     // points a frame
    Swing _swing{24};
};

// The logo comes from far in front, and trembles.
class LogoAnime : public PictureAnime
{
public:
    explicit LogoAnime(Node& title) : PictureAnime(title, "t_Logo.png")
    {
        _picture->setPosition(title.size().width / 2, title.size().height * kLogoYPart);
        _picture->setScale(2);
        _picture->setOpacity(0);
    }
    void enable(bool finished) override
    {
        _picture->setVisible(true);
        if (finished) rest();
    }
    bool proc() override
    {
        constexpr float kShrinking = 0.1f;
        const int opacity = std::min(_picture->opacity() + kFadeStep, 255);
        _picture->setOpacity(static_cast<std::uint8_t>(opacity));
        if (!_arrived) {
            _picture->setScale(std::max(1.0f, _picture->scaleX() - kShrinking));
            _arrived = _picture->scaleX() == 1;
            return false;
        }
        _picture->setScale(_picture->scaleX() + _swing.next());
        if (_swing.isStill()) rest();
        return _swing.isStill();
    }

private:
    void rest()
    {
        _picture->setOpacity(255);
        _picture->setScale(1);
    }

    bool _arrived = false;
    Swing _swing{72};
};

// A ribbon that unrolls from its middle to both sides.
class SubLogoAnime : public PictureAnime
{
public:
    explicit SubLogoAnime(Node& title)
        : PictureAnime(title, "t_SubLogo.png"), _size(_picture->size())
    {
        _picture->setAnchor(0.5f, 1);
        _picture->setPosition(title.size().width / 2,
                              title.size().height * kLogoYPart - kSubLogoDrop);
        unroll(0);
    }
    void enable(bool finished) override
    {
        _picture->setVisible(true);
        if (finished) unroll(_size.width);
    }
    bool proc() override
    {
        unroll(std::min(_size.width, _picture->size().width + _size.width / kRibbonFrames));
        return _picture->size().width == _size.width;
    }

private:
    void unroll(float width)
    {
        _picture->setPart({(_size.width - width) / 2, 0, width, _size.height});
    }

    const Size _size;
};

// The application's version, in the digits of one picture.
Ref<Layer> createVersionLayer(float height)
{
    constexpr int kDigits = 10;
    const auto layer = make<Layer>();
    float x = layer->size().width * kVersionXPart;
    const auto append = [&](const Ref<Sprite>& sprite) {
        sprite->setAnchor(0, 0);
        sprite->setPosition(x, height);
        x += layer->add(sprite)->size().width;
    };
    append(createPicture("t_Ver.png"));
    for (const char character : ObjCMyStd::getPList()) {
        if (character == '.') {
            append(createPicture("t_VerDot.png"));
        } else {
            const Ref<Sprite> digit = createPicture("t_VerNumber.png");
            const int value = character >= '0' && character <= '9' ? character - '0' : 0;
            const Size cell{digit->size().width / kDigits, digit->size().height};
            digit->setPart({static_cast<float>(value) * cell.width, 0, cell.width, cell.height});
            append(digit);
        }
    }
    return layer;
}

// The prompt for a touch, and above the banners the maker's name and the version.
class EndAnime : public PictureAnime
{
public:
    explicit EndAnime(Node& title)
        : PictureAnime(title, "t_TouchStart.png"), _maker(title.add(make<Layer>()))
    {
        _picture->setPosition(title.size().width / 2, title.size().height * kPromptYPart);
        _picture->setOpacity(0);

        const ContentsBanner& banners = ContentsBanner::getInstance();
        const float height = banners.bannerStop() && NoahMyStd::getBannerFlg() ? kMakerAboveAdPart
                             : banners.showsBanners() ? kMakerAboveBannersPart
                                                      : 0;
        const float y = title.size().height * height;
        addPicture(*_maker, "t_Tarnwick.png", {title.size().width * kMakerXPart, y},
                   pivot::kBottomRight);
        _maker->add(createVersionLayer(y));
        _maker->setVisible(false);
    }
    void enable(bool) override
    {
        _maker->setVisible(true);
        _picture->setVisible(true);
        _picture->run(repeatForever(sequence(fadeIn(kBlinkSeconds), fadeOut(kBlinkSeconds))));
    }
    bool proc() override { return false; }
    void end() override { _picture->setVisible(false); }

private:
    Node* _maker;
};

}  // namespace

std::vector<std::unique_ptr<BaseAnime>> createTitleParts(Node& title)
{
    std::vector<std::unique_ptr<BaseAnime>> parts;
    parts.push_back(std::make_unique<FadeInAnime>(title));
    parts.push_back(std::make_unique<FernandesAnime>(title));
    parts.push_back(std::make_unique<LogoAnime>(title));
    parts.push_back(std::make_unique<SubLogoAnime>(title));
    parts.push_back(std::make_unique<EndAnime>(title));
    return parts;
}

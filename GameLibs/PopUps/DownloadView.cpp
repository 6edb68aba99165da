#include "GameLibs/PopUps/DownloadView.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kStatusY = 10;         // above the popup's middle
constexpr float kNumberDistance = 15;  // of each number from the "/"

// Shows the list being checked or, once files arrive, their count.
class DownloadView : public Node
{
public:
    DownloadView();
    void show(const DownloadResources::Progress& progress);

private:
    ExLabel* _status;
    DownloadCount* _count;
};

DownloadView::DownloadView()
{
    add(ExLabel::createWithStyle(popupText("ResourceDownload"), whiteText(13)));
    _status = addLabel(*this, "", whiteText(11), {0, kStatusY});
    _count = addAt(*this, make<DownloadCount>(), {0, kStatusY});
}

void DownloadView::show(const DownloadResources::Progress& progress)
{
    _status->setVisible(progress.total == 0);
    _status->setString(progress.text);
    _count->show(progress.done, progress.total);
}

// Advances the download once a frame.
class Download : public Node
{
public:
    explicit Download(Call<> done) : _done(std::move(done))
    {
        DownloadResources::getInstance().loadAfresh();
        schedule(&Download::step);
    }

private:
    void step();

    const Call<> _done;
    Weak<DownloadView> _view;
};

void Download::step()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    DownloadResources& resources = DownloadResources::getInstance();
    if (resources.checkComplete()) {
        if (_view) popup.setFlag(CommonPopUp::Handled);
        const Call<> done = _done;
        removeFromParent();
        return done();
    }
    // Opens the view at first, and again after an error popup has replaced it.
    if (!_view && popup.isClosed()) {
        const auto fresh = make<DownloadView>();
        popup.popupSafeCreate();
        popup.addChildEx(fresh);
        _view = fresh;
    }
    if (_view) _view->show(resources.progress());
}

}  // namespace

DownloadCount::DownloadCount()
{
    addLabel(*this, "/", whiteText(13), {});
    _done = addNumber(*this, 0, yellowText(13), {-kNumberDistance, 0}, pivot::kRight);
    _total = addNumber(*this, 0, yellowText(13), {kNumberDistance, 0}, pivot::kLeft);
    setVisible(false);
}

void DownloadCount::show(int done, int total)
{
    setVisible(total > 0);
    _done->setNumber(done);
    _total->setNumber(total);
}

void downloadBehindPopup(Node& screen, Call<> done)
{
    screen.add(make<Download>(std::move(done)));
}

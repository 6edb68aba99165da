#include "GameLibs/PopUps/DownloadView.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/PopUps/CommonPopUp.h"

using namespace engine;

namespace {

constexpr float kStatusHeight = 10;    // above the popup's middle
constexpr float kNumberDistance = 15;  // from the "/" between them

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
    _status = add(ExLabel::create("", whiteText(11)));
    _count = add(make<DownloadCount>());
    _status->setPosition(0, kStatusHeight);
    _count->setPosition(0, kStatusHeight);
}

void DownloadView::show(const DownloadResources::Progress& progress)
{
    _status->setVisible(progress.total == 0);
    _status->setString(progress.text);
    _count->show(progress.done, progress.total);
}

}  // namespace

DownloadCount::DownloadCount()
{
    add(ExLabel::create("/", whiteText(13)));
    _done = add(ExLabelNumber::create(0, yellowText(13)));
    _total = add(ExLabelNumber::create(0, yellowText(13)));
    _done->setAnchor(1, 0.5f);
    _total->setAnchor(0, 0.5f);
    _done->setPosition(-kNumberDistance, 0);
    _total->setPosition(kNumberDistance, 0);
    setVisible(false);
}

void DownloadCount::show(int done, int total)
{
    setVisible(total > 0);
    _done->setNumber(done);
    _total->setNumber(total);
}

bool downloadBehindPopup()
{
    static Weak<DownloadView> view;
    CommonPopUp& popup = CommonPopUp::getInstance();
    DownloadResources& resources = DownloadResources::getInstance();
    if (resources.checkComplete()) {
        if (view) popup.setFlag(CommonPopUp::Handled);
        return true;
    }
    // An error popup may have taken its place.
    if (!view && popup.state() == CommonPopUp::Closed) {
        const auto fresh = make<DownloadView>();
        popup.popupSafeCreate();
        popup.addChildEx(fresh);
        view = fresh;
    }
    if (view) view->show(resources.progress());
    return false;
}

#include "GameLibs/View/DownloadView.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/View/CommonPopUp.h"
#include "GameLibs/Widgets/ExLabel.h"

using namespace engine;

namespace {

constexpr float kStatusHeight = 10;    // above the popup's middle
constexpr float kNumberDistance = 15;  // from the "/" between them

// What is being checked or, once files come, "3/20".
class DownloadView : public Node
{
public:
    DownloadView();
    void show(const DownloadResources::Progress& progress);

private:
    ExLabel* _status;
    ExLabel* _slash;
    ExLabelNumber* _done;
    ExLabelNumber* _total;
};

DownloadView::DownloadView()
{
    add(ExLabel::createWithStyle(popupText("ResourceDownload"), whiteText(13)));
    _status = add(ExLabel::create("", whiteText(11)));
    _slash = add(ExLabel::create("/", whiteText(13)));
    _done = add(ExLabelNumber::create(0, yellowText(13)));
    _total = add(ExLabelNumber::create(0, yellowText(13)));
    _done->setAnchor(1, 0.5f);
    _total->setAnchor(0, 0.5f);
    _status->setPosition(0, kStatusHeight);
    _slash->setPosition(0, kStatusHeight);
    _done->setPosition(-kNumberDistance, kStatusHeight);
    _total->setPosition(kNumberDistance, kStatusHeight);
}

void DownloadView::show(const DownloadResources::Progress& progress)
{
    const bool counts = progress.total > 0;
    _status->setVisible(!counts);
    for (Node* const part : {_slash, static_cast<ExLabel*>(_done), static_cast<ExLabel*>(_total)}) {
        part->setVisible(counts);
    }
    _status->setString(progress.text);
    _done->setNumber(progress.done);
    _total->setNumber(progress.total);
}

}  // namespace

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

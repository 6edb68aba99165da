#pragma once

#include "Classes/Status/Union/UnionListScreen.h"

// The applications that other players have sent, to accept or reject. Pulling the list past its end
// fetches the next page.
class UnionRequestStatus : public UnionListScreen
{
public:
    void init() override;
    void proc() override;

private:
    void httpRequestGetAppliedData(Connecting& wait);
    bool httpResponseGetAppliedData();
    void showPage();
    bool wantsNextPage() const;
    void createConnecting();
    void showLaterPage();

    void showSelectPopup(const UnionData& row) override;
    void httpRequestAnswer(std::uint32_t ownId, bool accept);
    void httpResponseAnswer(std::uint32_t ownId, bool accepted);

    int _page = 1;                       // the last one asked for
    engine::Sprite* _spinner = nullptr;  // while a later page is on its way
};

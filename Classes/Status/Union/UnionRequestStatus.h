#pragma once

#include "Classes/Status/Union/UnionListScreen.h"

// The applications that other players have sent, to accept or reject. Pulling the list past its end
// fetches the next page, and so does a list with room for more.
class UnionRequestStatus : public UnionListScreen
{
public:
    void init() override;
    void proc() override;

private:
    void httpRequestGetAppliedData(Connecting& wait);
    bool httpResponseGetAppliedData();
    void getNextPage();
    void showPage();
    bool wantsNextPage() const;
    void createConnecting();
    void showLaterPage();

    void showSelectPopup(const UnionData& row) override;
    void httpRequestAnswer(std::uint32_t ownId, bool accept);
    void httpResponseAnswer(std::uint32_t ownId, bool accepted);

    int _passed = 0;  // applicants on the server's pages so far, without those answered since
    bool _hasMorePages = false;
    engine::Sprite* _spinner = nullptr;  // while a later page is on its way
};

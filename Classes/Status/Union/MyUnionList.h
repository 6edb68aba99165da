#pragma once

#include "Classes/Status/Union/UnionListScreen.h"

// The union's members, and the applications that the player has sent. Either can be removed.
class MyUnionList : public UnionListScreen
{
public:
    void init() override;

private:
    // In the order of the button's presses.
    enum class ListKind { All, Members, Applications };

    void httpRequestGetUnionData(Connecting& wait);
    void httpResponseGetUnionData();
    void pushSelectTypeButton(const engine::MenuItem& button);
    std::span<const UnionData> shownRows() const override;

    void showSelectPopup(const UnionData& row) override;
    void showPopUpCheck(const UnionData& row);
    void httpConnectUnionDelete(const UnionData& row);
    void showPopUpOk(const _GuestUserData& player);

    ListKind _listKind = ListKind::All;
    ExLabelNumber* _count = nullptr;
};

#pragma once

#include <set>

#include "Classes/PictureBook/BookScreen.h"

// All materials, weapons or guards, two in a row. Equipment is known once it was obtained, a
// material only while the player holds it.
class PictureBookItemList : public BookScreen
{
public:
    void init() override;

private:
    std::set<unsigned> findRegistered() const;
    bool hasButton(std::size_t index) const;
    engine::Ref<engine::Node> createButton(std::size_t index) const;

    const int _kind = _book.selectKind;
    std::vector<unsigned> _items;
    std::set<unsigned> _registered;
};

// The page of one item: a material's rarity and text, or the four boxes of a piece of equipment.
class PictureBookItemDetail : public BookScreen
{
public:
    void init() override;

private:
    void addMaterialPage();
    engine::Ref<engine::Node> createEquipmentPage() const;

    const _ItemData _item = _master.items.find(_book.selectId);
};

#pragma once

#include <cstddef>
#include <vector>

class Row;

// An amount of goods: the content of an offer, or the cost of opening an area.
struct Goods
{
    int kind = 0;   // one of the defines USER_MAIL_DISTRIBUTION_TYPE_…
    int id = 0;     // the item's id; for gold and stones, the amount
    int count = 0;  // the number of items
};

// An item and the count of it that a recipe needs.
struct _MaterialData
{
    unsigned itemId = 0;
    int count = 0;
};

// Reads a column such as "1101:3_1001:1".
std::vector<_MaterialData> readMaterials(const Row& row, std::size_t column);
// Reads a column such as "9:301:1_4:500:0", without the entries of kind 0.
std::vector<Goods> readGoods(const Row& row, std::size_t column);

#pragma once

// The pictures that screens of many areas show.
namespace picture {

inline constexpr char kRow[] = "cellBg.png";  // a list's row, and a button of that width
inline constexpr char kHalfButton[] = "battleButtonMember.png";  // two fit side by side
inline constexpr char kSmallButton[] = "smallCell.png";
inline constexpr char kPanel[] = "popupBg.png";  // the popup's frame, and cards like it
inline constexpr char kStone[] = "buttonBuyStone0.png";
inline constexpr char kGold[] = "makeIconGold.png";
inline constexpr char kEmptyIcon[] = "characterIconEmpty.png";
inline constexpr char kIconMask[] = "selectedBoxMask.png";  // darkens a monster's or an item's icon

}  // namespace picture

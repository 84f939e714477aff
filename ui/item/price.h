// What something costs, as all widgets with prices are told it. What isn't named is as usual: "46/30", short from
// 10,000 on, green or red.
//
//   m_cost->Show({.Item = row->CostItemID, .Needed = row->CostItemCnt});
//   m_cost->Show({.Currency = CURRENCY_DIAMOND, .Needed = 300, .Alone = true, .InFull = true});
//   m_textCost->SetText(price.Write(*m_textCost));  // for windows with a text of their own
#pragma once

#include <optional>
#include <string>

#include "ui/style/house.h"

namespace ResDef {
enum class CurrencyType : int32_t;
}

class Text;

struct Price {
  uint32_t Item = 0;
  ResDef::CurrencyType Currency{};  // without an item
  int64_t Needed = 0;
  bool Alone = false;   // "30", red when the player can't pay it
  bool InFull = false;  // "12345"; only what he has of a currency stays short, as that can be billions
  std::string Words{};  // in place of the numbers, as it stands

  std::optional<int64_t> Counted{};  // what he has, where that isn't what lies in his bag
  Color Enough = kNoColor, Missing = kNoColor, Rest = kNoColor;  // none: the house's; Rest: the amount behind "/"

  bool IsNone() const { return Item == 0 && Currency == ResDef::CurrencyType{}; }
  uint32_t Thing() const;  // the item, also the one that stands for a currency
  std::string Icon() const;
  void OpenTip() const;  // of what is paid with
  int64_t Owned() const;
  bool IsEnough() const { return Owned() >= Needed; }
  std::string Write(const Text& on) const;
};

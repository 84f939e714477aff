// What a breakthrough has changed: the level before and after it, and the player's attributes, which appear one
// after another.
//
//   m_itemChange = BeforeAfter                                     in the layout
//   CreateWidget<BeforeAfter>(m_itemChange)->Reveal({"Lv3", old->Attr}, {"Lv4", now->Attr});
#pragma once

#include <span>
#include <string>
#include <vector>

#include "config/rows/attribute.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/before_after_ui.h"
#include "ui/look/animation_helper.h"

struct BeforeAfter : Bound<BeforeAfter, BeforeAfterView, UIWindowWidget> {
  struct State {
    std::string Level;
    std::span<const ResDef::ResAttrImpactData> Attributes;  // up to the first without a type
  };
  // Only attributes that both have.
  void Reveal(const State& before, const State& after);

 private:
  std::vector<Handle<AttrRow>> m_rows;
  AnimationHelper m_reveal;
};

// Transformations as cards and in the places of a line-up, for their own windows and for the line-up.
#pragma once

#include "features/role/transformations/transformations_ui.h"
#include "game/player/transformations/bian_shen_data.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/skill_item.h"
#include "ui/plant_item/star_item.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_event_item.h"

struct BianShenItem : Bound<BianShenItem, BianShenItemView, UIEventItem<BianShenItem>> {
  void RefreshData(const Ref<BianShenInfo>& info);
  void SetSelect(bool isSelected) { m_goSelect->SetActive(isSelected); }
  uint32_t BianShenType = 0;

 private:
  std::vector<Handle<StarItem>> m_stars;
};

struct BianShenItemGroup : GridRow<BianShenItemGroup, BianShenItem, &BianShenItemGroupView::m_itemHuaShen> {};

struct BianShenModelItem : Bound<BianShenModelItem, BianShenModelItemView, UIEventItem<BianShenModelItem>> {
  // `place` counts from 0. Without `info` it is free, or locked until the player has a higher level.
  void Show(size_t place, const Ref<BianShenInfo>& info);
  void RefreshEmpty(bool isLock, uint32_t level);
  uint32_t BianShenType() const { return m_info ? m_info->BianShenType : 0; }
  using UIWindowBase::Show;

 private:
  Ref<BianShenInfo> m_info;
  Handle<UIActorWidget> m_model;
  std::vector<Handle<StarItem>> m_stars;
};

// Shows the transformation's skills, each with the level that unlocks it. A tap tells more.
void ShowBianShenSkills(UIWindowBase& owner, std::vector<Handle<SkillItem>>& items, Handle<Node> row,
                        Item<SkillItemView> cell, uint32_t type, uint32_t level);
void ShowBianShenFigure(UIWindowBase& owner, Handle<UIActorWidget>& figure, Handle<Node> place,
                        const ResDef::BianShenBaseConfig& row);

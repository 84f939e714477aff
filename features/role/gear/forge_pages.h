// The pages of the forge: levels, quality, stones, stars, and what is broken down.
#pragma once

#include "features/role/gear/forge.h"
#include "game/player/attributes/actor_attributes.h"
#include "ui/attr/attr_row.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/star_item.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/show_grid.h"

namespace ResDef {
struct EquipUpStarCostItemCfg;
struct ResAttrImpactData;
}  // namespace ResDef

// A value now, and after the next step.
struct AttrStep {
  float Now = 0, Next = 0;
  bool HasNext = false;
  bool IsPercent = false;
};
AttrRowData StepRow(std::string icon, std::string name, const AttrStep& step);
// The row shows percents for attributes that are counted so. Empty for an unknown one.
AttrRowData StepRow(int32_t attr, AttrStep step);
// Lets the smith strike for a level ("Qianghua") or for more ("Shengjie").
void Strike(const char* what);

// Pages read the piece anew whenever something changes, once a frame.
struct ForgePage : ChildPageBase {
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }
  void RefreshCurrentChildPage() override { Refresh(); }

 protected:
  using Steps = std::vector<AttrRowData>;
  virtual void ShowPiece() = 0;  // called only when there is a piece

  const Ref<ItemInfo>& Piece() const { return m_piece; }
  // A row for each attribute of `shown`, with its values at the same place in the other two lists.
  using Impacts = List<ResDef::ResAttrImpactData>;
  static Steps StepsOf(const Impacts& shown, const Impacts& now, const Impacts& next, bool hasNext);

 private:
  void Refresh();

  Ref<ItemInfo> m_piece;
};

struct EquipLvUpUI : Bound<EquipLvUpUI, EquipLvUpUIView, ForgePage> {
  void BindMemberProperty() override;
  void OnClickLvUpBtn() { Raise(false); }
  void OnClickLvUpTenBtn() { Raise(true); }

 private:
  void ShowPiece() override;
  void Raise(bool isTen);

  Handle<PlantUpLvCostItem> m_money, m_goods;
  std::vector<Handle<AttrRow>> m_rows;
};

struct EquipUpQualityUI : Bound<EquipUpQualityUI, EquipUpQualityUIView, ForgePage> {
  void BindMemberProperty() override;
  void OnClickUpQaBtn();
  void OnClickSuitBtn();

 private:
  void ShowPiece() override;
  void ShowBase(bool hasNext);
  void ShowExtras(bool hasNext);

  Handle<PlantUpLvCostItem> m_cost;
  std::vector<Handle<AttrRow>> m_base, m_extras;
};

// A material that pays a try to wake a piece.
struct EquipWakeUpMaterialItem
    : Bound<EquipWakeUpMaterialItem, EquipWakeUpMaterialItemView, UIEventItem<EquipWakeUpMaterialItem>> {
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void Init(const ResDef::EquipUpStarCostItemCfg& material, bool isSelected);

 private:
  Handle<RewardItem> m_reward;
};

struct EquipAwakenUI : Bound<EquipAwakenUI, EquipAwakenUIView, ForgePage> {
  void OnClickUpStarBtn() { Wake(false); }
  void OnClickUpStarAutoBtn() { Wake(true); }
  void OnClickSuitBtn();

 private:
  void ShowPiece() override;
  void ShowAttrs();
  void ShowSuit();
  void ShowWishes();
  void ShowMaterials();
  void OnClickMaterial(Handle<EquipWakeUpMaterialItem> material);
  void Wake(bool isAuto);

  uint32_t m_material = 0;  // the chosen material; it stays for the next piece
  std::vector<Handle<StarItem>> m_stars;
  std::vector<Handle<AttrRow>> m_rows;
  std::vector<Handle<EquipWakeUpMaterialItem>> m_materials;
};

// A hole of the piece, with its stone or a way to set one.
struct EquipGemSettingSlotItem : Bound<EquipGemSettingSlotItem, EquipGemSettingSlotItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitData(uint32_t piece, uint32_t hole, uint32_t stone, int32_t kind);
  void OnClickAddBtn();
  void OnClickRemoveBtn();
  void OnClickUpLevelBtn();

 private:
  void ShowStone();

  uint32_t m_piece = 0, m_hole = 0, m_stone = 0;
  int32_t m_kind = 0;
  Handle<RewardItem> m_reward;
  Handle<CostItem> m_cost;
};

struct EquipGemSettingUI : Bound<EquipGemSettingUI, EquipGemSettingUIView, ForgePage> {
  void OnClickComposeBtn();

 private:
  void ShowPiece() override;
  std::vector<Handle<EquipGemSettingSlotItem>> m_holes;
};

// --- breaking down (break_down_page.cpp)

struct DecomposeEquipItemGroup
    : GridRow<DecomposeEquipItemGroup, SlotEquipItem, &DecomposeEquipItemGroupView::m_itemPiece> {};

struct EquipDisassembleChild : Bound<EquipDisassembleChild, EquipDisassembleChildView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickDisassembleBtn();

 private:
  using Items = List<Ref<ItemInfo>>;

  void FillFilters();
  void ShowFilters();
  void OnFilter(int32_t);
  void SelectByFilters();

  void OnBag();
  void OnBrokenDown();
  void ReadBag();  // pieces that are still there stay selected
  void ShowList();
  void ShowGains();

  void OnClickPiece(Handle<SlotEquipItem> slot);
  void Select(Ref<ItemInfo> piece);
  void BreakDown();

  Items m_all;
  Dict<uint32_t, Ref<ItemInfo>> m_selected;  // in the order in which they were chosen
  int64_t m_plainGain = 0;                   // what counts for the limit of the day
  Handle<UILoopListViewWidget<DecomposeEquipItemGroup>> m_list;
  std::vector<Handle<RewardItem>> m_gains;
};

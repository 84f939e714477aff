// Refining, as beasts and transformations know it: attributes with the most that they can reach, and materials of
// which the player chooses one.
//
//   m_smelt = CreateWidget<SmeltPanel>(m_itemSmelt);
//   m_smelt->ShowAttributes({{.Icon = "dagger", .Name = "攻击", .Now = 12, .Most = 40}});
//   m_smelt->ShowMaterials({{3611, 1}, {3612, 1}});
//   Refine(m_smelt->Chosen());
#pragma once

#include "ui/growth/smelt_panel_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window_widget.h"

struct SmeltAttribute {
  std::string Icon{}, Name{};
  float Now = 0, Most = 0;
  std::string Text{};  // the words for Now and Most; empty: both as whole numbers
};

struct SmeltAttrRow : Bound<SmeltAttrRow, SmeltAttrRowView, UIWindowWidget> {
  void Init(const SmeltAttribute& attribute);
};

struct SmeltMaterial : Bound<SmeltMaterial, SmeltMaterialView, UIWindowWidget> {
  void BindMemberProperty() override;
  void Init(uint32_t item, int32_t needed, RewardItem::Click onClick);
  void SetSelect(bool isSelected) { m_goSelect->SetActive(isSelected); }

 private:
  Handle<RewardItem> m_reward;
};

struct SmeltPanel : Bound<SmeltPanel, SmeltPanelView, UIWindowWidget> {
  struct Material {
    uint32_t Item = 0;
    int32_t Needed = 0;  // for one time; 0: only what the player has is shown
  };
  void ShowAttributes(const List<SmeltAttribute>& attributes);
  // The chosen material stays so while it is among them. Else `usual` is chosen, or the first if that is 0.
  void ShowMaterials(List<Material> materials, uint32_t usual = 0);
  void ShowMaterials(bool isShow) { m_tfMaterials->SetActive(isShow); }

  uint32_t Chosen() const { return m_chosen; }  // 0: there is nothing to choose
  Delegate<void()> OnChoose;                    // the player chose another
  Delegate<void(uint32_t item)> OnTapAgain;     // he tapped the chosen one

 private:
  void OnClickMaterial(Handle<RewardItem> item);

  List<Material> m_materials;
  uint32_t m_chosen = 0;
  std::vector<Handle<SmeltAttrRow>> m_rows;
  std::vector<Handle<SmeltMaterial>> m_items;
};

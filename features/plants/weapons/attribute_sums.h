// The sum of all that a collection gives to the player: his guns, his clothes, his divine beasts, or the weapons
// of his plants. Others open GunAttrDetailUI by its name: {0, 2} for guns, {1, 1} for clothes, {3, 0} for beasts.
#pragma once

#include "base/list.h"
#include "features/plants/weapons/weapons_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/text_row.h"

enum class GunAttrDetailUIType : int32_t { GUN, CLOTHES };

struct GunAttrDetailUI : Bound<GunAttrDetailUI, GunAttrDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void Init(GunAttrDetailUIType type, int32_t fashionType);
  void InitShengWu();
  void InitExcWeapon();

 private:
  void ShowRows(const List<AttrRowData>& rows);
  void ShowSkills(std::string_view whose, const std::vector<std::string>& texts);

  std::vector<Handle<AttrRow>> m_rows;
  std::vector<Handle<TextRow>> m_skills;
};

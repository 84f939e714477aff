// The player's own attributes in a battle.
#include <array>

#include "config/rows/fashion.h"
#include "features/role/attributes/suit_pages.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/window_classes.h"

namespace {
constexpr auto kGuns = ResDef::FashionType::GunFashionType;
// Both lie below 1, where RowOf gives an empty row, so they can't be taken for an attribute of the
// table. OnCreate tells them apart by the same bound.
constexpr int16_t kAttackSpeed = 0, kRange = -1;  // a gun's attack speed and range, which its row says in words

// The rows appear in this order. The size must equal the number of entries: places left over would
// be filled with 0, which is kAttackSpeed, and show that row again.
constexpr std::array<int16_t, 25> kShown{1,  2,  kAttackSpeed, kRange, 3, 4,  13, 15, 18, 50, 51, 52, 53,
                                         54, 55, 56,           60,     5, 61, 62, 63, 64, 65, 66, 93};

// The words of the worn gun, or those of the common one.
AttrRowData RowOfGun(int32_t what) {
  constexpr int32_t kSpeedName = 21960009, kRangeName = 21960010;
  // The gun's entries are found by their displayed name, so this text must match ShowName letter
  // for letter.
  const std::string name = G::R(what == kAttackSpeed ? kSpeedName : kRangeName);
  AttrRowData row;
  for (const Ref<FashionInfo>& gun : CurPlayer()->FashionData->GetFashionInfosByFashionType(kGuns, false, true)) {
    const auto config = gun->FashionCfgData.FashionConfig;
    // A worn gun overwrites whatever was found, and the common one fills in only while the row is
    // empty. The worn gun's words thus win in either order, and the common one's remain if the
    // worn gun has no entry of that name.
    if (!config || !(gun->IsWearing() || (gun->IsDefaultFashion() && row.Name.empty()))) continue;
    for (const ResDef::PlantShowAttrData& shown : config->ShowAttrList) {
      if (shown.ShowName != name) continue;
      row = {.Icon = shown.ShowIcon, .Name = shown.ShowName, .Value = shown.ShowValue, .Title = shown.ShowName};
      row.Description = G::R(what == kAttackSpeed ? 21006077 : 21006078);
    }
  }
  return row;
}
}  // namespace

struct ZhuJueAttrDetailUI : Bound<ZhuJueAttrDetailUI, ZhuJueAttrDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override {
    // Without the player's attributes the window opens with no rows.
    if (!CurPlayer() || !CurPlayer()->AttrData) return;
    std::vector<Handle<AttrRow>> rows;
    ShowAll(rows, kShown, m_tfRoleAttr, m_itemAttr, [&](auto& row, int16_t attr) {
      AttrImpact impact{};
      impact.DataType = attr;
      // Add type 1 lets RowOf show a whole number, unless the attribute's own row asks for a
      // percentage.
      impact.AddType = 1;
      impact.Value = CurPlayer()->AttrData->GetValueByKey(attr);
      // A gun's row is taken ready from its configuration; the others are formatted from the
      // player's value, without a plus since they are totals.
      row.Show(attr <= 0 ? RowOfGun(attr) : RowOf(impact, false));
    });
  }
};

// Registers the windows of the suit pages along with this one, so a single call makes the whole
// folder's windows known.
void InGame_attributes() { RegisterWindows<ZhuJueAttrDetailUI, AddAttrDetailMainUI, EquipJuexingSuitUI>(); }

#include "features/battle/result/battle_result_data.h"

#include <algorithm>

#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "features/battle/result/result_mvp.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/role.h"
#include "ui/style/ui_common_cfg.h"

namespace {

struct Row {
  int64_t id;
  std::string name;
  DamageShare damage;
  std::function<void(CommHeadItem&)> showHead;
};

std::vector<Row> RowsOf(const net::CSFinChapterData& player) {
  std::vector<Row> rows;
  rows.push_back({static_cast<int64_t>(player.PlayerShowData->RoleID), G::R(texts::kHero),
                  DamageOf(*player.PlayerEntityData),
                  [&](CommHeadItem& head) { head.RefreshPlayerData(*player.PlayerShowData); }});
  for (int32_t i = 0; i < player.PetEntryCnt; ++i) {
    const net::CSFinChapterPetEntry& pet = *player.PetEntryList[i];
    auto cfg = PetTables().GetPetBaseCfg(static_cast<uint32_t>(pet.PetID));
    rows.push_back({pet.PetID, cfg ? cfg->PetName : "", DamageOf(pet),
                    [&](CommHeadItem& head) { head.RefreshPetData(pet); }});
  }
  for (int32_t i = 0; i < player.PlantCount; ++i) {
    const net::CSFinChapterPlantData& plant = *player.PlantShowData[i];
    auto cfg = PlantTables().GetPlantConfig(plant.PlantID);
    rows.push_back({plant.PlantID, cfg ? cfg->Name : "", DamageOf(plant), [&](CommHeadItem& head) {
                      head.RefreshPlantData(plant);
                      head.SetLvActive(false);
                    }});
  }
  std::stable_sort(rows.begin() + 1, rows.end(), [](const Row& a, const Row& b) {
    return std::pair(a.damage.Total(), a.id) > std::pair(b.damage.Total(), b.id);
  });
  return rows;
}

}  // namespace

void BattleResultDataUIActorItem::BindMemberProperty() {
  Head = CreateWidgetByType<CommHeadItem>(m_tfItem);
  AdjustIconNum(m_damageList, 2, m_tfDamageLayout, m_itemDamage);
}

void BattleResultDataUIActorItem::ShowDamage(std::string_view name, DamageShare damage, DamageShare totals) {
  m_textName->SetText(name);
  m_damageList[0]->Refresh(false, damage.other, totals.other);
  m_damageList[1]->Refresh(true, damage.boss, totals.boss);
}

void BattleResultDataUI::Init(const Ref<net::CSNotifyFinChapter>& result) {
  const Ref<net::CSFinChapterData> player = result ? FindPlayer(*result, OwnRole()) : nullptr;
  if (!player) return;
  const auto totals = BattleResultDataMgr::Instance().CalcSpecPlayerDamage(OwnRole(), result);
  const std::vector<Row> rows = RowsOf(*player);
  ShowAll(m_actorList, rows, m_tfContent, m_itemActor, [&](auto& item, auto& row) {
    row.showHead(*item.Head);
    item.ShowDamage(row.name, row.damage, totals);
  });
}

/*
 * Shows who did how much damage in a duel, right after the battle or later from a report. Both
 * sources end in ShowAll, which writes one row for the player and one for each pet and plant, with
 * its share of a common total. A fresh result is split into the player's side and the other by
 * role ID, while in a report the place in the list tells the attacker from the defender. The
 * report also shows the winner, the life left and the time used.
 */
#include "features/challenges/duel/damage.h"

#include <algorithm>

#include "base/format.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "config/rows/duel.h"
#include "config/rows/pet.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/duel.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "ui/player_head/player_head_item.h"

using ResDef::PvpDuelFuncID;

// The share is worked out from the real damage, and only the number shown is scaled by the ratio.
// With 250 of 1000 the slider stands at 0.25 and the text gets 25.0. A total below 1 gives a share
// of 0 instead of a division by zero.
void PvpDamageResultUIInfoItem::Show(const std::string& name, int64_t damage, int64_t total) {
  constexpr int32_t kShare = 21150109;
  const float share = total >= 1 ? static_cast<float>(damage) / static_cast<float>(total) : 0;
  const float shown = PvpConfigMgr::Instance().PVPDamageShowRatio() * static_cast<float>(damage);
  m_textName->SetText(name);
  // Negative values are cut off first, as casting a negative float to an unsigned type is
  // undefined.
  m_textDamage->SetText(TextConfigMgr::Numdispose(static_cast<uint64_t>(std::max(shown, 0.0f))));
  m_textDamagePercent->SetText(G::R(kShare, Format("{0:0.0}", share * 100)));
  m_sliderDamage->SetValue(share);
}

// The pets or plants of a result, the most damage first.
template <class List>
static auto ByDamage(const List& list, int32_t count) {
  auto entries = Entries(list, count);
  // A stable sort leaves entries with equal damage in the order in which they came.
  std::ranges::stable_sort(entries, std::greater(), [](const auto& entry) { return CalcDamage(*entry); });
  return entries;
}

void PvpDamageResultUIInfoItemGroup::ShowAll(const Ref<net::CSRoleBaseShowData>& player, int64_t damage,
                                             const Pets& pets, const Plants& plants, int64_t total) {
  // One row more than pets and plants, for the player: 2 pets and 3 plants make 6. The counter
  // below takes rows in this same order and must not pass that number.
  AdjustIconNum(m_infoItems, pets.Count() + plants.Count() + 1, m_tfContent, m_itemInfo);
  size_t next = 0;
  PvpDamageResultUIInfoItem& hero = *m_infoItems[next++];
  hero.Head->RefreshPlayerData(*player);
  hero.Show(player->RoleName, damage, total);
  for (const auto& pet : pets) {
    PvpDamageResultUIInfoItem& item = *m_infoItems[next++];
    const auto row = PetTables().GetPetBaseCfg(pet->PetID);
    item.Head->RefreshPetData(*pet);
    // An unknown pet keeps its row and its damage, only the name stays empty.
    item.Show(row ? row->PetName : "", CalcDamage(*pet), total);
  }
  for (const auto& plant : plants) {
    PvpDamageResultUIInfoItem& item = *m_infoItems[next++];
    const auto row = PlantTables().GetPlantConfig(plant->PlantID);
    item.Head->RefreshPlantData(*plant);
    item.Show(row ? row->Name : "", CalcDamage(*plant), total);
  }
}

// For reports: the total is summed here from the player, all pets and all plants, the same entries
// that get rows.
void PvpDamageResultUIInfoItemGroup::Init(const Ref<net::CSRoleBaseShowData>& player,
                                          const net::CSPVPBattleRecordStatEntry& stats) {
  int64_t total = CalcDamage(*stats.PlayerEntityData);
  for (const auto& pet : Entries(stats.PetEntryList, stats.PetEntryCnt)) total += CalcDamage(*pet);
  for (const auto& plant : Entries(stats.PlantShowData, stats.PlantCount)) total += CalcDamage(*plant);
  ShowAll(player, CalcDamage(*stats.PlayerEntityData), ByDamage(stats.PetEntryList, stats.PetEntryCnt),
          ByDamage(stats.PlantShowData, stats.PlantCount), total);
}
// A result names all that the player has; only hybrids fight a duel.
void PvpDamageResultUIInfoItemGroup::Init(const net::CSFinChapterData& result) {
  Pets pets = ByDamage(result.PetEntryList, result.PetEntryCnt);
  Plants plants = ByDamage(result.PlantShowData, result.PlantCount);
  // Filtering after the sort is fine, since erase_if keeps the order of what remains. A pet
  // without a configuration row is dropped here, unlike in a report.
  std::erase_if(pets, [](const auto& pet) { return !PetTables().GetPetBaseCfg(pet->PetID); });
  std::erase_if(plants, [](const auto& plant) {
    const auto row = PlantTables().GetPlantConfig(plant->PlantID);
    return !row || !IsHybrid(*row);
  });
  // The total is asked for by role ID and not summed from the filtered rows.
  ShowAll(result.PlayerShowData, CalcDamage(*result.PlayerEntityData), pets, plants,
          BattleResultDataMgr::Instance().CalcSpecPlayerTotalDamage(result.PlayerShowData->RoleID));
}

// Finds both sides by comparing role IDs with the current player. Without a current player both
// stay empty, and the window then creates no columns.
DuelSides::DuelSides(const net::CSNotifyFinChapter& result) {
  if (!CurPlayer()) return;
  for (const auto& player : Entries(result.PlayerStatDataList, result.PlayerCount))
    (player->PlayerShowData->RoleID == CurPlayer()->roleid ? Self : Other) = player;
}

void PvpBattleResultDataUI::OnCreate() {
  const Ref<net::CSNotifyFinChapter>& result = BattleResultDataMgr::Instance().GetFinData();
  if (!result) return;
  const DuelSides sides(*result);
  if (sides.Self) CreateWidget<PvpDamageResultUIInfoItemGroup>(m_itemSelfInfo)->Init(*sides.Self);
  if (sides.Other) CreateWidget<PvpDamageResultUIInfoItemGroup>(m_itemOtherInfo)->Init(*sides.Other);
}

// --- reports

namespace {
struct PvpDamageResultSide : Bound<PvpDamageResultSide, PvpDamageResultSideView, UIWindowWidget> {
  using UIWindowBase::Show;
  // `life`: what was left of the side's life at the end; none when that isn't known.
  void Show(const Ref<net::CSRoleBaseShowData>& player, bool hasWon, const net::CSFinChapterStatDataEntry* life) {
    CreateWidget<PlayerHeadItem>(m_itemHead)->SetValue(player);
    m_textName->SetText(player->RoleName);
    m_goWin->SetActive(hasWon);
    m_goLose->SetActive(!hasWon);
    m_sliderHp->SetActive(life != nullptr);
    // Both an unknown life and a maximum of 0 give an empty slider, and the division is skipped.
    const int64_t most = life ? life->TotalMaxHp : 0;
    m_sliderHp->SetValue(most >= 1 ? static_cast<float>(life->TotalHp) / static_cast<float>(most) : 0);
  }
};
}  // namespace

void PvpDamageResultUI::Init(const Ref<net::CSPVPBattleRecordEntry>& report) {
  // Win is told from the attacker's side. For a defender with Win at 0 both sides of the
  // comparison are false, so it is true and he has won.
  const bool isAttack = report->Atk != 0, hasWon = isAttack == (report->Win != 0);
  const auto stats = Entries(report->PlayerStatDataList, report->PlayerCount);
  // The attacker's data comes first in a report.
  const auto show = [&](Item<PvpDamageResultSideView> side, Item<PvpDamageResultUIInfoItemGroupView> column,
                        const Ref<net::CSRoleBaseShowData>& player, bool isWinner, size_t place) {
    CreateWidget<PvpDamageResultSide>(side)->Show(player, isWinner,
                                                  stats.size() > 1 ? stats[place]->StatData.Get() : nullptr);
    Handle<PvpDamageResultUIInfoItemGroup> rows = CreateWidget<PvpDamageResultUIInfoItemGroup>(column);
    // With one entry only the column of the attacker is filled, because the place of the defender
    // is 1.
    if (place < stats.size()) rows->Init(player, *stats[place]);
  };
  // The player's own place is 0 as attacker and 1 as defender, and the opponent takes the other
  // one.
  show(m_itemSelf, m_itemSelfInfo, report->SelfPlayerData, hasWon, isAttack ? 0 : 1);
  show(m_itemOther, m_itemOtherInfo, report->OtherPlayerData, !hasWon, isAttack ? 1 : 0);
  ShowTime(*report);
}

// Time used is the limit minus the time left: 180 with 55 left gives 125, shown as 02 : 05. With
// nothing left the used time equals the limit, and the text for a timeout is chosen.
void PvpDamageResultUI::ShowTime(const net::CSPVPBattleRecordEntry& report) {
  constexpr int32_t kInTime = 21170037, kTimeOut = 21170036;
  // The first entry is read below, so a report without players shows no time.
  if (report.PlayerCount < 1) return;
  const auto chapter =
      static_cast<int32_t>(PvpConfigMgr::Instance().GetPvpParamCfgVal(PvpDuelFuncID::PVP_FUNC_CHAPTER_ID));
  const auto level = LevelTables().GetLevelBaseCfg(chapter);
  const int32_t limit = level ? static_cast<int32_t>(level->LimitTime) : 0;
  const int32_t used = level ? limit - report.PlayerStatDataList[0]->StatData->LeftTime : 0;
  // Without a level row the limit is unknown; the time then reads 00 : 00 and counts as in time.
  const bool isInTime = !level || used < limit;
  m_textBattleTime->SetText(G::R(isInTime ? kInTime : kTimeOut, Format("{0:00} : {1:00}", used / 60, used % 60)));
}

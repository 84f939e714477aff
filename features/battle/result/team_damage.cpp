#include "features/battle/result/team_damage.h"

#include <algorithm>
#include <cmath>

#include "battle/level/battle_level_logic.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "features/battle/result/battle_result_window.h"
#include "features/battle/result/result_blocks.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/role.h"
#include "ui/style/ui_common_cfg.h"

namespace {

std::string Number(int64_t damage) { return TextConfigMgr::Numdispose(static_cast<uint64_t>(damage)); }

// Those that have an id, the strongest first.
template <class Entry>
std::vector<Ref<Entry>> Strongest(const auto& entries, int32_t count, int32_t Entry::*id) {
  std::vector<Ref<Entry>> sorted;
  for (int32_t i = 0; i < count; ++i) {
    if ((*entries[i]).*id > 0) sorted.push_back(entries[i]);
  }
  std::stable_sort(sorted.begin(), sorted.end(),
                   [](const auto& a, const auto& b) { return CalcDamage(*a) > CalcDamage(*b); });
  return sorted;
}

}  // namespace

void TeamPlayerSingleDmgItem::ShowDamage(std::string_view name, int64_t damage, int64_t total) {
  const float share = total < 1 ? 0 : static_cast<float>(damage) / static_cast<float>(total);
  m_textPlantName->SetText(name);
  m_textTotalNum->SetText(Number(damage));
  m_imgDmgSlider->GetNode()->GetRect()->SizeDelta.x *= share;
}

void TeamPlayerPlantScrollItem::RefreshDmgInfo(const net::CSFinChapterData& player) {
  const auto pets = Strongest<net::CSFinChapterPetEntry>(player.PetEntryList, player.PetEntryCnt,
                                                         &net::CSFinChapterPetEntry::PetID);
  const auto plants = Strongest<net::CSFinChapterPlantData>(player.PlantShowData, player.PlantCount,
                                                            &net::CSFinChapterPlantData::PlantID);
  const int64_t total = BattleResultDataMgr::Instance().CalcSpecPlayerTotalDamage(player.PlayerShowData->RoleID);
  AdjustIconNum(m_itemActorDmgs, static_cast<int32_t>(1 + pets.size() + plants.size()), m_tfContent,
                m_itemPlantDmg);
  size_t row = 0;
  m_itemActorDmgs[row]->Head->RefreshPlayerData(*player.PlayerShowData);
  m_itemActorDmgs[row++]->ShowDamage(G::R(texts::kHero), CalcDamage(*player.PlayerEntityData), total);
  for (const auto& pet : pets) {
    TeamPlayerSingleDmgItem& item = *m_itemActorDmgs[row++];
    auto cfg = PetTables().GetPetBaseCfg(static_cast<uint32_t>(pet->PetID));
    if (!cfg) continue;
    item.Head->RefreshPetData(*pet);
    item.ShowDamage(cfg->PetName, CalcDamage(*pet), total);
  }
  for (const auto& plant : plants) {
    TeamPlayerSingleDmgItem& item = *m_itemActorDmgs[row++];
    auto cfg = PlantTables().GetPlantConfig(plant->PlantID);
    if (!cfg) continue;
    item.Head->RefreshPlantData(*plant);
    item.ShowDamage(cfg->Name, CalcDamage(*plant), total);
  }
}

float TeamPlayerTotalDmgInfoItem::RefreshDmgInfo(const net::CSFinChapterData& player) {
  const net::CSRoleBaseShowData& role = *player.PlayerShowData;
  m_head->SetValue(player.PlayerShowData);
  m_textName->SetText(role.RoleName);
  const BattleResultDataMgr& damages = BattleResultDataMgr::Instance();
  const int64_t own = damages.CalcSpecPlayerTotalDamage(role.RoleID), all = damages.CalcAllPlayerTotalDamage();
  const float percent = all <= 0 ? 0 : static_cast<float>(own) / static_cast<float>(all) * 100;
  const float rounded = std::nearbyint(percent), share = rounded / 100;
  m_textTotalDmg->SetText(Number(own));
  m_textDmgRate->SetText(Format("{0}%", static_cast<int32_t>(rounded)));
  m_sliderTotalDmg->SetValue(share);
  return share;
}

void TeamPlayerDamageCom::BindMemberProperty() {
  m_self = CreateWidgetByPrefab<TeamPlayerTotalDmgInfoItem>(m_itemSelfInfo, m_tfSelfInfo);
  m_other = CreateWidgetByPrefab<TeamPlayerTotalDmgInfoItem>(m_itemOtherInfo, m_tfOtherInfo);
  m_selfActors = CreateWidgetByPrefab<TeamPlayerPlantScrollItem>(m_itemSelfDmgScroll, m_tfSelfPlantInfo);
  m_otherActors = CreateWidgetByPrefab<TeamPlayerPlantScrollItem>(m_itemOtherDmgScroll, m_tfOtherPlantInfo);
}

void TeamPlayerDamageCom::Init(const net::CSNotifyFinChapter& result) {
  const BattleCore::BattleLevelLogic* logic = ShownBattle().Logic();
  const uint32_t wave = logic ? logic->GetCurVisualWave() : 0, waves = logic ? logic->GetMaxVisualValue() : 0;
  Fill(result, result.IsFinChapter != 0, G::R(21001326, wave, waves));
}

void TeamHellPlayerDamageCom::Init(const net::CSNotifyFinChapter& result, bool isWin) {
  Fill(result, isWin, G::R(21190003, result.VisualWave));
}

void TeamPlayerDamageCom::Fill(const net::CSNotifyFinChapter& result, bool isWin, std::string_view title) {
  constexpr uint32_t kSweep = 91;
  if (!m_effSaoGuang) m_effSaoGuang = CreateUIEffect(kSweep, m_tfSaoGuang);
  UICommonCfg::SetSprite(m_imgTitle, isWin ? "fight_win_di3" : "fight_fail_di3");
  m_textTitle->SetText(title);

  Ref<net::CSFinChapterData> self, other;
  for (int32_t i = 0; i < result.PlayerCount; ++i) {
    const Ref<net::CSFinChapterData>& player = result.PlayerStatDataList[i];
    (player->PlayerShowData->RoleID == OwnRole() ? self : other) = player;
  }
  m_tfOtherInfo->SetActive(static_cast<bool>(other));  // a partner who has left may be missing
  float selfShare = 0, otherShare = 0;
  if (self) {
    selfShare = m_self->RefreshDmgInfo(*self);
    m_selfActors->RefreshDmgInfo(*self);
  }
  if (other) {
    otherShare = m_other->RefreshDmgInfo(*other);
    m_otherActors->RefreshDmgInfo(*other);
    LikeOther(*other);
  }
  const float split = selfShare <= 0 && otherShare <= 0 ? 0.5f : selfShare;
  m_imgDmgSld->FillAmount = split;
  m_rectLine->GetRect()->Anchored.x = split * m_imgDmgSld->GetNode()->Size().x;
}

void TeamPlayerDamageCom::LikeOther(const net::CSFinChapterData& other) {
  m_curPlayerRoleId = other.PlayerShowData->RoleID;
  m_goBtnAddFriend->SetActive(m_curPlayerRoleId != 0 && !FriendMgr::Instance().IsFriend(m_curPlayerRoleId));
  if (auto* window = dynamic_cast<BattleResultUI*>(OwnerWindow().Get()))
    window->InitGiveLikeData(other.PlayerShowData);
}

void TeamPlayerDamageCom::OnClickAddFriendBtn() {
  if (m_curPlayerRoleId != 0) FriendNetMsgMgr::Instance().FriendAddReq(m_curPlayerRoleId);
}

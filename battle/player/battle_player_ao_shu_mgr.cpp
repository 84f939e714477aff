/*
 * Lets a player cast spells from the start record and pays for them with the mana of one spell
 * actor made by the constructor. PlayAoShuSkill() checks ownership and cooldown, casts, records
 * the use for the next cooldown check and may then give mana back. CheckNeedPlayAuShu() goes
 * through the same path on its own, taking the spells in turn as soon as there is mana for the
 * next. If the actor couldn't be made, mana reads as 0 and nothing is cast.
 */
#include "battle/player/battle_player_ao_shu_mgr.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

// The cooldowns are copied because casts change them, while the start record must stay as it is.
BattlePlayerAoShuMgr::BattlePlayerAoShuMgr(BattlePlayer& ownPlayer)
    : AoShuCDDataList(ownPlayer.CreateParam().AoShuCDDataList), m_ownPlayer(ownPlayer) {
  CreateMainAoShuEntity();
}

BattleContext& BattlePlayerAoShuMgr::Context() const { return m_ownPlayer.Context(); }

const List<BattleAoShuEntry>& BattlePlayerAoShuMgr::GetAoShuList() const {
  return m_ownPlayer.CreateParam().AoShuEntrys;
}

// In a later stage, and after a revival, the player goes on with the mana that was left.
void BattlePlayerAoShuMgr::CreateMainAoShuEntity() {
  auto data = ActorEntityCreateData::CreateAoShuData(m_ownPlayer);
  data.SetBornPos(TSVector::zero, m_ownPlayer.FlipY ? TSVector::back : TSVector::forward);
  MainAoShuEntity = Context().actorMgr->CreateActorEntity(std::move(data));
  if (!MainAoShuEntity) return Context().Report(ReportLevel::Warning, "create AoShuEntity failed");
  if (!m_ownPlayer.Context().logic->CurIsFirstStage() || m_ownPlayer.HasRelive()) {
    MainAoShuEntity->Data->SetMP(m_ownPlayer.CreateParam().mp);
  }
}

int32_t BattlePlayerAoShuMgr::GetAoShuSkillMpCost(int32_t originCost) const {
  const FP rate = m_ownPlayer.m_GPSkillTempData->m_decreCostMpRate;
  // A price cut above 1 would make the price negative, so it gives 0. Otherwise a cost of 40 with
  // a cut of 0.25 becomes 30.
  if (originCost <= 0 || rate > FP::One) return 0;
  return rate <= FP::Zero ? originCost : (originCost * (1 - rate)).AsInt();
}

bool BattlePlayerAoShuMgr::IsAoShuInCd(uint32_t skillId) const {
  const ChapterConfig* chapter = Context().logic->GetCurChapterConfig();
  if (!chapter) return false;
  for (const BattleAoShuCDData& each : AoShuCDDataList) {
    if (each.SkillID != skillId) continue;
    // Either limit alone blocks the spell: the time since the last cast, or the progress since
    // then. With AoShuLevelCD 2 and a use at progress 3, it stays blocked at 3 and 4 and is free
    // at 5.
    if (chapter->AoShuTimeCD + each.UseTime > Context().time) return true;
    if (Context().logic->GetCurProgress() < chapter->AoShuLevelCD + each.UseDay) return true;
  }
  return false;
}

bool BattlePlayerAoShuMgr::PlayAoShuSkill(uint32_t skillId) {
  const auto& spells = GetAoShuList();
  const bool isOwn = std::any_of(spells.begin(), spells.end(), [=](const BattleAoShuEntry& each) {
    return static_cast<uint32_t>(each.SkillID) == skillId;
  });
  if (!isOwn || IsAoShuInCd(skillId)) return false;
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
  if (!skill || !TryPlay(*skill)) return false;
  // Only a cast that worked gets here, so a failed try starts no cooldown.
  RecordAoShuSkill(skillId);
  Context().logic->SendVisualRecord<SkillCostMPInfo>(EntityVisualEvent::ACOTR_SKILL_COST_MP, [&](auto& record) {
    record = {m_ownPlayer.PlayerID, skillId};
  });
  PlayerSkillReturnMP();
  return true;
}

// A cast that takes no mana doesn't count.
bool BattlePlayerAoShuMgr::TryPlay(const SkillBaseConfg& skill) {
  const int32_t mp = GetMp();
  if (!MainAoShuEntity || mp < GetAoShuSkillMpCost(static_cast<int32_t>(skill.CostMP))) return false;
  // Compares the mana right around the cast. PlayerSkillReturnMP() must therefore run later, or
  // mana given back could hide what was paid.
  return !MainAoShuEntity->IsDied() && MainAoShuEntity->Caster->PlaySkill(skill.SkillID) && GetMp() != mp;
}

void BattlePlayerAoShuMgr::RecordAoShuSkill(uint32_t skillId) {
  auto record = std::find_if(AoShuCDDataList.begin(), AoShuCDDataList.end(),
                             [=](const BattleAoShuCDData& each) { return each.SkillID == skillId; });
  // A first cast has no entry yet. emplace() may move the list, so its result replaces the old
  // iterator.
  if (record == AoShuCDDataList.end()) record = AoShuCDDataList.emplace(record);
  record->SkillID = skillId;
  record->UseTime = Context().time;
  record->UseDay = Context().logic->GetCurProgress();
  ++record->UseCnt;
}

// A perk may give mana back after a cast, up to a limit for all casts together.
void BattlePlayerAoShuMgr::PlayerSkillReturnMP() {
  GPSkillTempData& perks = *m_ownPlayer.m_GPSkillTempData;
  const int32_t used = perks.GetFreqData(GPSkillFreqType::RunAoShuReturnMP);
  const int32_t left = perks.m_runAoShuReturnMPLimit - used;
  if (perks.m_runAoShuReturnMPNum < 1 || left < 1) return;
  // Drawn only after the limits have been checked, so a used-up perk takes no random number.
  if (Context().Next01() >= perks.m_runAoShuReturnMPRate) return;
  // The last return may be partial: with a limit of 10, 8 already used and 5 to give, 2 come back.
  const int32_t returned = std::min(left, perks.m_runAoShuReturnMPNum);
  perks.SetFreqData(GPSkillFreqType::RunAoShuReturnMP, used + returned);
  AddMP(returned);
  Context().logic->SendVisualRecord<GPSkillCommReportParam>(
      EntityVisualEvent::LEVEL_GP_SKILL_COMM_REPORT, [&](auto& record) {
        record = {m_ownPlayer.PlayerID, GamePlaySkillFuncType::GPSF_RunAoShuSkillRateReturnMP, returned};
      });
}

void BattlePlayerAoShuMgr::RefreshNeedMP() {
  const auto& spells = GetAoShuList();
  if (m_nextPlayIdx >= spells.Count()) return;
  const auto skillId = static_cast<uint32_t>(spells[m_nextPlayIdx].SkillID);
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
  if (skill) m_nextPlayNeedMP = GetAoShuSkillMpCost(static_cast<int32_t>(skill->CostMP));
}

void BattlePlayerAoShuMgr::CheckNeedPlayAuShu() {
  // Only the first call works out the price here; after that it is renewed following each
  // successful cast.
  if (!std::exchange(m_isAutoPlaying, true)) RefreshNeedMP();
  const auto& spells = GetAoShuList();
  // A price of 0 stops the automatic casting, which fits TryPlay(), where a cast without a change
  // of mana doesn't count.
  if (!MainAoShuEntity || m_nextPlayNeedMP == 0 || GetMp() < m_nextPlayNeedMP || spells.empty()) return;
  // After a failed cast the index stays, so the same spell is tried again next time and none is
  // skipped.
  if (!PlayAoShuSkill(static_cast<uint32_t>(spells[m_nextPlayIdx].SkillID))) return;
  // Wraps around: with three spells the order is 0, 1, 2, 0. The empty list was ruled out above,
  // so this never divides by 0.
  m_nextPlayIdx = (m_nextPlayIdx + 1) % spells.Count();
  RefreshNeedMP();
}

void BattlePlayerAoShuMgr::AddMP(int32_t add) {
  if (MainAoShuEntity) MainAoShuEntity->Data->SetMP(GetMp() + add);
}

int32_t BattlePlayerAoShuMgr::GetMp() const { return MainAoShuEntity ? MainAoShuEntity->Data->MP() : 0; }
int32_t BattlePlayerAoShuMgr::GetMaxMp() const { return MainAoShuEntity ? MainAoShuEntity->Data->MaxMp() : 0; }

}  // namespace BattleCore

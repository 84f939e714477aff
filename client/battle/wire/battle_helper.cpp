#include "client/battle/wire/battle_helper.h"

#include "battle/record/run_data.h"
#include "core/log/b_logger.h"
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_run.h"

namespace {

using BattleCore::BattleFreqLimitCfg;
using BattleCore::FP;
using BattleCore::StartLevelParam;

// Copy lists the fields of each pair of records once. `way` decides in which direction they are copied:
//   way(wire, battle)              a value
//   way.List(count, wire, battle)  a list
//   way.Know(battle, value)        sets what the message doesn't contain
template <class T, class Message>
concept A = std::same_as<std::remove_const_t<T>, Message>;

void Put(FP& to, int64_t from) { to = FP::FromRaw(from); }
void Put(int64_t& to, FP from) { to = from.RawValue(); }
template <class E, class N>
void Put(ProtoBase::Enum<E, N>& to, N from) {
  to = static_cast<E>(from);
}
template <class E, class N>
void Put(N& to, ProtoBase::Enum<E, N> from) {
  to = static_cast<N>(E(from));
}
template <class To, class From>
void Put(To& to, From from) {
  to = static_cast<To>(from);
}

auto& Item(auto& list, int32_t index) {
  if constexpr (requires { *list[index]; }) {
    return *list[index];
  } else {
    return list[index];
  }
}

struct ToBattle {
  void operator()(const auto& wire, auto& battle) const { Put(battle, wire); }
  void Flag(uint8_t wire, uint8_t& battle) const { battle = wire == 1; }
  void Know(auto& battle, auto value) const { battle = value; }

  template <class T>
  void List(int64_t count, auto& wire, ::List<T>& battle) const {
    battle.reserve(std::min<int64_t>(count, wire.Max()));
    for (int32_t i = 0; i < count && i < wire.Max(); ++i) Copy(*this, Item(wire, i), battle.emplace_back());
  }
  void Slots(auto&, auto& wire, auto& battle) const { List(wire.Max(), wire, battle); }
  void Damages(int32_t count, auto& wire, ::List<BattleCore::MonsterDamageData>& battle) const {
    for (int32_t i = 0; i < count && i < wire.Max(); ++i)
      BattleCore::SetDamageData(battle, wire[i]->Damage, wire[i]->Type);
  }
};

struct ToWire {
  void operator()(auto& wire, const auto& battle) const { Put(wire, battle); }
  void Flag(uint8_t& wire, uint8_t battle) const { wire = battle; }
  void Know(const auto&, auto) const {}

  // Raises a GameError when the battle has more elements than the message allows.
  void List(auto& count, auto& wire, const auto& battle) const { Fill(*this, count, wire, battle); }
  void Slots(auto& count, auto& wire, const auto& battle) const { List(count, wire, battle); }
  void Damages(auto& count, auto& wire, const auto& battle) const { List(count, wire, battle); }

  static void Fill(auto way, auto& count, auto& wire, const auto& battle) {
    Put(count, battle.Count());
    for (int32_t i = 0; i < battle.Count(); ++i) Copy(way, Item(wire, i), battle[i]);
  }
};

// For the record that the server compares: a list that is too long is left out, with a warning.
struct ToCheck : ToWire {
  void List(auto& count, auto& wire, const auto& battle, const char* warning) const {
    if (battle.Count() > wire.Max()) return BLogger::Warning(warning, battle.Count(), wire.Max());
    Fill(*this, count, wire, battle);
  }
  void List(auto& count, auto& wire, const auto& battle) const {
    List(count, wire, battle, "BuildIDsCnt > csDataBuildIDs.Length. {0}:{1}");
  }
  void Damages(auto& count, auto& wire, const auto& battle) const {
    List(count, wire, battle, "DamageCnt > csDataDamageDataList.Length. {0}:{1}");
  }
};

// Numbers, and records that consist of one number. Ids of builds are unsigned here, but keep their bits.
void Copy(auto way, std::integral auto& wire, std::integral auto& battle) { way(wire, battle); }
void Copy(ToWire, int64_t& wire, const uint32_t& battle) { wire = static_cast<int32_t>(battle); }
void Copy(auto way, A<net::CSBattleInlayGemEntry> auto& wire, auto& battle) { way(wire.ItemID, battle); }
void Copy(auto way, A<net::CSBattleYueKaEntry> auto& wire, auto& battle) { way(wire.YueKaType, battle); }
void Copy(auto way, A<net::CSBattleElementEngraveBattleEntry> auto& wire, auto& battle) {
  way(wire.PlantID, battle);
}

// What a player brings into the battle.
void Copy(auto way, A<net::CSActorBattleAttrData> auto& wire, auto& battle) {
#define FIELD(type, name, number) way(wire.name, battle.name);
  ACTOR_ATTRIBUTES(FIELD)
#undef FIELD
}
void Copy(auto way, A<net::CSAttrImpactData> auto& wire, auto& battle) {
  way(wire.DataType, battle.DataType);
  way(wire.AddType, battle.AddType);
  way(wire.Value, battle.Value);
}
void CopyExtraAttr(auto way, auto& wire, auto& battle) {
  way(wire.ExtraType, battle.extraType);
  way(wire.ExtraParam, battle.extraParam);
  way.List(wire.AttrData->AttrCount, wire.AttrData->AttrList, battle.attrData);
  way.Know(battle.attrCount, battle.attrData.Count());
}
void Copy(auto way, A<net::CSPlantExtraGlobalAttrEntry> auto& wire, auto& battle) {
  CopyExtraAttr(way, wire, battle);
}
void Copy(auto way, A<net::CSPetExtraGlobalAttrEntry> auto& wire, auto& battle) {
  CopyExtraAttr(way, wire, battle);
}
void Copy(auto way, A<net::CSBattlePlantEntry> auto& wire, auto& battle) {
  way(wire.PlantId, battle.PlantId);
  way(wire.Lv, battle.Level);
  way(wire.StarLv, battle.StarLv);
  way.Know(battle.HasExcData, wire.ExclusiveData->Lv != 0);
  if (!battle.HasExcData) return;
  way(wire.ExclusiveData->Lv, battle.ExcData.Level);
  way(wire.ExclusiveData->StarLv, battle.ExcData.StarLv);
}
void Copy(auto way, A<net::CSBattlePlantFashionEntry> auto& wire, auto& battle) {
  way(wire.PlantID, battle.PlantId);
  way(wire.FashionID, battle.FashionId);
}
void Copy(auto way, A<net::CSBattleBaseGridPlantEntry> auto& wire, auto& battle) {
  way(wire.ItemType, battle.ItemType);
  way(wire.ItemID, battle.ItemID);
  way(wire.GridIdx, battle.GridIdx);
  way(wire.Level, battle.Level);
}
void Copy(auto way, A<net::CSBattleSavePlantEntry> auto& wire, auto& battle) {
  way(wire.ItemType, battle.ItemType);
  way(wire.ItemID, battle.ItemId);
  way(wire.MergeLv, battle.MergeLv);
}
void Copy(auto way, A<net::CSBattleHybridPlantEntry> auto& wire, auto& battle) {
  way(wire.PlantId, battle.PlantID);
  way(wire.Lv, battle.PlantLevel);
}
void Copy(auto way, A<net::CSBattlePetEntry> auto& wire, auto& battle) {
  way(wire.PetID, battle.PetId);
  way(wire.level, battle.Level);
  way(wire.SlotID, battle.SlotId);
  way(wire.Star, battle.StarLv);
}
void Copy(auto way, A<net::CSBattleFashionEntry> auto& wire, auto& battle) {
  way(wire.FashionID, battle.FashionID);
  way(wire.StarLevel, battle.StarLevel);
}
void Copy(auto way, A<net::CSBattleElementEngraveEntry> auto& wire, auto& battle) {
  way(wire.EngraveID, battle.EngraveID);
  way(wire.Level, battle.Level);
  way.List(wire.BattleCnt, wire.BattleList, battle.PlantList);
}
void Copy(auto way, A<net::CSBattleAoShuEntry> auto& wire, auto& battle) {
  way(wire.XianFaID, battle.AoShuID);
  way(wire.Level, battle.Level);
  way(wire.Pos, battle.Pos);
  way(wire.SkillID, battle.SkillID);
}
void Copy(auto way, A<net::CSBattleFuWenEntry> auto& wire, auto& battle) { way(wire.FuWenID, battle.FuWenID); }
void Copy(auto way, A<net::CSBattleZhanLingPrivilegeEntry> auto& wire, auto& battle) {
  way(wire.ID, battle.ID);
  way(wire.Value, battle.Value);
}

// What the battle has changed, for its next stage.
void Copy(auto way, A<net::CSFreqLimitData> auto& wire, auto& battle) {
  way(wire.Key, battle.key);
  way(wire.Value, battle.val);
  way(wire.AdCnt, battle.adCnt);
  way(wire.LevelAdCnt, battle.levelAdCnt);
}
void Copy(auto way, A<net::CSGPSkillCacheData> auto& wire, auto& battle) {
  way(wire.GPSKillID, battle.SkillID);
  way(wire.Param, battle.Param);
  way(wire.FromBuildID, battle.FromBuildID);
}
void Copy(auto way, A<net::CSBattleItemData> auto& wire, auto& battle) {
  way(wire.ItemId, battle.ItemId);
  way(wire.MergeLevel, battle.MergeLevel);
  way(wire.IsADItem, battle.IsADItem);
  way(wire.Uid, battle.Uid);
  way(wire.ResidueHp, battle.ResidueHp);
  way(wire.SwallowNum, battle.SwallowNum);
}
void Copy(auto way, A<net::CSBattleGridPlantData> auto& wire, auto& battle) {
  if constexpr (!std::is_same_v<decltype(way), ToCheck>) way(wire.ItemType, battle.ItemType);
  way(wire.ItemID, battle.PlantId);
  way(wire.MergeLv, battle.MergeLevel);
  way(wire.GridIdx, battle.GridIdx);
  way(wire.ActorID, battle.ActorID);
  way(wire.ResidueHp, battle.ResidueHp);
  way(wire.SwallowNum, battle.SwallowNum);
}
void Copy(auto way, A<net::CSBattleMonsterDamageEntry> auto& wire, auto& battle) {
  way(wire.Type, battle.Type);
  way(wire.Damage, battle.Damage);
}
void Copy(auto way, A<net::CSBattlePlantRunData> auto& wire, auto& battle) {
  way(wire.PlantID, battle.PlantID);
  way.Damages(wire.DamageCnt, wire.DamageDataList, battle.DamageDataList);
}
void Copy(auto way, A<net::CSBattlePetRunData> auto& wire, auto& battle) {
  way(wire.PetID, battle.PetID);
  way(wire.ResidueHp, battle.ResidueHp);
  way.Flag(wire.IsDead, battle.IsDead);
  way.Damages(wire.DamageCnt, wire.DamageDataList, battle.DamageDataList);
}
void Copy(auto way, A<net::CSBattleOtherRunData> auto& wire, auto& battle) {
  way(wire.ID, battle.ID);
  way(wire.EntityType, battle.EntityType);
  way.Damages(wire.DamageCnt, wire.DamageDataList, battle.DamageDataList);
}
void Copy(auto way, A<net::CSBattleMergeRecordData> auto& wire, auto& battle) {
  way(wire.ItemId, battle.ItemId);
  way(wire.MaxMergeLv, battle.MaxMergeLevel);
}
void Copy(auto way, A<net::CSLimitNumItemRandomRecordData> auto& wire, auto& battle) {
  way(wire.GroupID, battle.GroupID);
  way(wire.ItemID, battle.ItemID);
  way(wire.Cnt, battle.Cnt);
}
void Copy(auto way, A<net::CSGroupRandomCntData> auto& wire, auto& battle) {
  way(wire.GroupID, battle.GroupID);
  way(wire.Cnt, battle.Cnt);
  way(wire.FetchCnt, battle.FetchCnt);
}
void Copy(auto way, A<net::CSBattleCacheSkill> auto& wire, auto& battle) {
  way(wire.PlayerID, battle.playerId);
  way(wire.GID, battle.GID);
  way(wire.LogicType, battle.LogicType);
  way(wire.BoxLibId, battle.BoxLibId);
  way(wire.SelectSkillType, battle.SelectSkillType);
  way.List(wire.BuildCnt, wire.BuildIDs, battle.BuildIDs);
}
void Copy(auto way, A<net::CSBattleMapGridEntry> auto& wire, auto& battle) {
  way(wire.GridState, battle.GridState);
  way(wire.GridParam, battle.GridParam);
}
void Copy(auto way, A<net::CSBattleMapGridData> auto& wire, auto& battle) {
  way(wire.GridIdx, battle.GridIdx);
  way(wire.Unlock, battle.Unlock);
  way.List(wire.StateCount, wire.GridList, battle.GridStateList);
}
void Copy(auto way, A<net::CSAoShuSkillCD> auto& wire, auto& battle) {
  way(wire.SkillID, battle.SkillID);
  way(wire.UseDay, battle.UseDay);
  way(wire.UseCnt, battle.UseCnt);
}
void Copy(auto way, A<net::CSStarMissionData> auto& wire, auto& battle) {
  way(wire.StarType, battle.starType);
  way(wire.StarParam1, battle.starParam1);
  way(wire.StarParam2, battle.starParam2);
  way(wire.StarParam3, battle.starParam3);
  way(wire.IsFin, battle.isFin);
}
void Copy(auto way, A<net::CSGPSkillFreqData> auto& wire, auto& battle) {
  way(wire.Key, battle.Key);
  way(wire.Value, battle.Value);
}
void Copy(auto way, A<net::CSBattleRewardTaskData> auto& wire, auto& battle) {
  way(wire.TaskID, battle.TaskID);
  way(wire.State, battle.State);
}
void Copy(auto way, A<net::CSBattleKillMonsterNumData> auto& wire, auto& battle) {
  way(wire.NormalNum, battle.NormalNum);
  way(wire.EliteNum, battle.EliteNum);
  way(wire.BossNum, battle.BossNum);
}
void Copy(auto way, A<net::CSBattleTaskEventData> auto& wire, auto& battle) {
  way(wire.WishCnt, battle.WishCnt);
  way(wire.FourPlantCnt, battle.FourPlantCnt);
  way(wire.HybridPlantCnt, battle.HybridPlantCnt);
  way(wire.RefreshPlantCnt, battle.RefreshPlantCnt);
}

void Copy(auto way, A<net::CSBattlePlayerBaseData> auto& wire, auto& battle) {
  way(wire.PlayerLevel, battle.playerLevel);
  way(wire.BodyType, battle.bodyType);
  way(wire.FashionID, battle.fashionID);
  way(wire.WeaponFashionID, battle.weaponFashionID);
  way(wire.AddReliveCnt, battle.AddMaxReliveCnt);
  way(wire.FreeRandomCnt, battle.FreeRandomCnt);
  way(wire.MaxNormalChapterID, battle.MaxNormalChapterId);
  way(wire.CreateRoleDays, battle.CreateRoleDays);
  way(wire.FailureCount, battle.FailureCount);
  Copy(way, *wire.AttrData, battle.m_baseAttrData);
  way.List(wire.GlobalAttrData->AttrCount, wire.GlobalAttrData->AttrList, battle.GlobalAttrList);
  way.List(wire.PlantExtraGlobalAttrData->AttrCount, wire.PlantExtraGlobalAttrData->AttrList,
           battle.PlantExtraGlobalAttrList);
  way.List(wire.PetExtraGlobalAttrData->AttrCount, wire.PetExtraGlobalAttrData->AttrList,
           battle.PetExtraGlobalAttrList);
  way.List(wire.PlantData->PlantCnt, wire.PlantData->PlantList, battle.BasePlantData);
  way.List(wire.PlantFashionCnt, wire.PlantFashionList, battle.PlantFashionDataList);
  way.List(wire.BaseGridPlantData->PlantCnt, wire.BaseGridPlantData->PlantList, battle.FightPlanPosData);
  way.List(wire.SavePlantCnt, wire.SavePlantList, battle.BattleSavePlantData);
  way.List(wire.YueKaCount, wire.YueKaList, battle.YueKaData);
  way.List(wire.ElementEngraveData->Count, wire.ElementEngraveData->List, battle.EngraveData);
  way(wire.GunData->GunFashionID, battle.mainGunFashionID);
  way(wire.GunData->GunSkillLevel, battle.mainGunSkillLevel);
  way(wire.GunData->GunBulletLevel, battle.mainGunBulletLevel);
  way.List(wire.GunData->FashionCnt, wire.GunData->FashionList, battle.GunFashionStarDatas);
  way.List(wire.BuildCnt, wire.BuildList, battle.BuildIDs);
  way.List(wire.BattleEquipGemData->GemCnt, wire.BattleEquipGemData->GemList, battle.GemList);
  way.List(wire.HybridPlantCnt, wire.HybridPlantList, battle.HybridPlants);
  way.List(wire.AoShuData->AoShuCount, wire.AoShuData->AoShuList, battle.AoShuEntrys);
  way.Slots(wire.FuWeiCnt, wire.FuWeiList, battle.FuWenList);
  way.List(wire.BattlePetData->PetCnt, wire.BattlePetData->PetList, battle.BasePetData);
  way.List(wire.ZhanLingPrivilegeCnt, wire.ZhanLingPrivilegeList, battle.m_zhanLingPrivilegeList);
}

void Copy(auto way, A<net::CSLevelActorRunData> auto& wire, auto& battle) {
  way(wire.HP, battle.hp);
  way(wire.MP, battle.mp);
  way(wire.Shield, battle.shield);
  way(wire.Gold, battle.Gold);
  way(wire.Chip, battle.Chip);
  way(wire.Level, battle.Level);
  way(wire.Exp, battle.Exp);
  way(wire.Score, battle.GamePlayScore);
  way(wire.TotalHp, battle.TotalHp);
  way(wire.TotalMaxHp, battle.TotalMaxHp);
  way(wire.LeftTime, battle.leftTime);
  way(wire.InfSunLeftTime, battle.InfiniteSunLeftTime);
  way(wire.VisualWave, battle.CurVisualWave);
  way(wire.WishNum, battle.WishNum);
  way(wire.GetGoldSum, battle.GetGoldSum);
  way(wire.LearnSkillBoxCnt, battle.LearnSkillBoxCnt);
  way(wire.AutoReliveNum, battle.autoReliveNum);
  way(wire.TotalReliveNum, battle.reliveCnt);
  way(wire.TotalDamage, battle.TotalDamage);
  way(wire.RandomSkillGID, battle.RandomSkillGID);
  Copy(way, *wire.KillMonsterNumData, battle.BattleKillMonsterNumData);
  Copy(way, *wire.TaskEventData, battle.m_taskEventData);
  way.Damages(wire.PlayerEntityRunData->DamageCnt, wire.PlayerEntityRunData->DamageDataList,
              battle.playerEntityRunData.DamageDataList);
  way.List(wire.FreqLimitCnt, wire.FreqLimitList, battle.freqLimitData);
  way.List(wire.BuildGroupKeyCount, wire.BuildGroupKeyLists, battle.SelectedBuildIdList);
  way.List(wire.GPSkillCacheCnt, wire.GPSkillCacheData, battle.GPSkillDataList);
  way.List(wire.AwaitItemCnt, wire.AwaitItemList, battle.AwitingItemDatas);
  way.List(wire.GridPlantCnt, wire.GridPlantList, battle.GridPlantData);
  way.List(wire.GroupRandomDataCnt, wire.GroupRandomDataList, battle.GroupRandomCntDatas);
  way.List(wire.LimitNumItemRecordCnt, wire.LimitNumItemRecordList, battle.LimitNumItemCntDatas);
  way.List(wire.CacheSkillCnt, wire.BattleCacheSkill, battle.BattleCacheSkill);
  way.List(wire.MapGridCnt, wire.MapGridList, battle.MapGridDataList);
  way.List(wire.StarMissionCnt, wire.StarMissionList, battle.StarMissionList);
  way.List(wire.PetRunDataCnt, wire.PetRunDataList, battle.PetRunData);
  way.List(wire.PlantRunDataCnt, wire.PlantRunDataList, battle.PlantRunData);
  way.List(wire.AoShuCDCnt, wire.AoShuCDList, battle.AoShuCDDataList);
  way.List(wire.OtherRunDataCnt, wire.OtherRunDataList, battle.OtherEntityRunData);
  way.List(wire.GPSkillFreqCnt, wire.GPSkillFreqData, battle.GPSKillFreqDataList);
  way.List(wire.RewardTaskCnt, wire.RewardTaskDataList, battle.BattleRewardTaskDataList);
}

void Copy(auto way, A<net::CSBattlePlayerData> auto& wire, auto& battle) {
  way(wire.RoleID, battle.roleId);
  Copy(way, *wire.PlayerBaseData, battle);
  Copy(way, *wire.PlayerRunData, battle);
}

void Copy(auto way, A<net::CSFreqLimitCfg> auto& wire, auto& battle) {
  way(wire.Key, battle.key);
  way(wire.TotalCnt, battle.totalCnt);
  way(wire.PriceLadderId, battle.priceLadderId);
  way(wire.BattleAdCnt, battle.battleAdCnt);
  way(wire.LevelAdCnt, battle.levelAdCnt);
  way(wire.IsBattleTeamOpen, battle.isBattleTeamOpen);
}

// The level without its players. The message that opens a stage has the same fields.
void CopyLevel(auto way, auto& wire, auto& battle) {
  way(wire.MapID, battle.m_mapID);
  way(wire.LevelID, battle.m_levelID);
  way.Flag(wire.IsGuide, battle.IsGuide);
  way.Flag(wire.MultiPlayerBattle, battle.MultiPlayerBattle);
  way(wire.CaptainRoleID, battle.CaptainRoleID);
  way(wire.LeftBattleFightTime, battle.m_leftBattleFightTime);
  auto& mode = *wire.GamePlayData;
  way(mode.StartStage, battle.m_startStage);
  way(mode.BeginChapterID, battle.m_beginChapterID);
  way(mode.MonsterWeakenHpRatio, battle.m_monsterWeakenHpRatio);
  way(mode.WorldBossData->HpRatio, battle.WorldBossData.HPRatio);
  way(mode.WorldBossData->AtkRatio, battle.WorldBossData.AtkRatio);
  way(mode.WorldBossData->HpBarNumBase, battle.WorldBossData.HpBarNumBase);
  way(mode.TrialData->AtkRatio, battle.TrialData.AtkRatio);
  way(mode.TrialData->HPRatio, battle.TrialData.HPRatio);
  way.List(mode.TrialData->EffectCnt, mode.TrialData->EffectList, battle.TrialData.m_effectIDList);
  way(mode.TowerData->LastStartStage, battle.TowerData.m_oldStage);
  way.List(wire.LevelConfig->FreqLimitCfgCnt, wire.LevelConfig->FreqLimitCfgList, battle.m_freqLimitCfgList);
}

void Copy(ToCheck way, net::CSBattlePlayerRunData& wire, const BattleCore::BattlePlayRuntimeData& battle) {
  way(wire.RoleID, battle.m_roleID);
  way(wire.HP, battle.m_hp);
  way(wire.MP, battle.m_mp);
  way(wire.Gold, battle.m_gold);
  way(wire.Chip, battle.m_chip);
  way(wire.Score, battle.m_gamePlayScore);
  way(wire.WishNum, battle.m_wishNum);
  way(wire.GetGoldSum, battle.m_getGoldSum);
  way(wire.LearnSkillBoxCnt, battle.m_learnSkillBoxCnt);
  way(wire.Level, battle.m_level);
  way(wire.Exp, battle.m_exp);
  way(wire.TotalHp, battle.m_totalHp);
  way(wire.TotalMaxHp, battle.m_totalMaxHp);
  way(wire.LeftTime, battle.m_leftTime);
  way(wire.InfSunLeftTime, battle.m_infiniteSunLeftTime);
  way(wire.Shield, battle.m_shield);
  way(wire.VisualWave, battle.m_curVisualWave);
  way(wire.AutoReliveNum, battle.m_autoReliveNum);
  way(wire.TotalReliveNum, battle.m_totalReliveNum);
  way(wire.TotalDamage, battle.m_totalDamage);
  way(wire.RandomSkillGID, battle.m_randomSkillGID);
  Copy(way, *wire.KillMonsterNumData, battle.m_battleKillMonsterNumData);
  Copy(way, *wire.TaskEventData, battle.TaskEventData);
  way.List(
      wire.PlayerEntityRunData->DamageCnt, wire.PlayerEntityRunData->DamageDataList,
      battle.m_playerEntityRunData.DamageDataList,
      "memData.m_playerEntityRunData.DamageDataList.Count > csData.PlayerEntityRunData.DamageDataList.Length. "
      "{0}:{1}");
#define LIST(count, wireList, battleList)                \
  way.List(wire.count, wire.wireList, battle.battleList, \
           "memData." #battleList ".Count > csData." #wireList ".Length. {0}:{1}")
  LIST(FreqLimitCnt, FreqLimitList, m_freqLimitRunData);
  LIST(BuildGroupKeyCount, BuildGroupKeyLists, m_buildGroupKeyLists);
  LIST(GPSkillCacheCnt, GPSkillCacheData, m_gPSkillDataList);
  LIST(MapGridCnt, MapGridList, m_mapGridDataList);
  LIST(AwaitItemCnt, AwaitItemList, m_AwaitingItemList);
  LIST(GridPlantCnt, GridPlantList, m_gridPlantData);
  LIST(PetRunDataCnt, PetRunDataList, m_petEntityRunData);
  LIST(PlantRunDataCnt, PlantRunDataList, m_plantRunData);
  LIST(MergeRecordDataCnt, MergeRecordDataList, m_mergeRecordDatas);
  LIST(LimitNumItemRecordCnt, LimitNumItemRecordList, m_limitNumItemCntDatas);
  LIST(GroupRandomDataCnt, GroupRandomDataList, m_groupRandomCntDatas);
  LIST(CacheSkillCnt, BattleCacheSkill, m_battleCacheSkills);
  LIST(AoShuCDCnt, AoShuCDList, m_aoShuCdDatas);
  LIST(OtherRunDataCnt, OtherRunDataList, m_otherEntityRunData);
  LIST(StarMissionCnt, StarMissionList, m_starMissionList);
  LIST(GPSkillFreqCnt, GPSkillFreqData, m_gpSkillFreqDataList);
  LIST(RewardTaskCnt, RewardTaskDataList, m_rewardTaskDataList);
#undef LIST
}

}  // namespace

StartLevelParam BattleHelper::CreateBattleParam(const net::CSBattleLevelStartParam& start) {
  StartLevelParam param;
  CopyLevel(ToBattle(), start, param);
  param.m_levelLogicType = start.LevelLogicType;
  ToBattle().List(start.PlayerCount, start.PlayerData, param.m_battlePlayerCreateParam);
  return param;
}

StartLevelParam BattleHelper::CreateBattleParam(const net::CSLevelNotifyEnterStage& stage) {
  StartLevelParam param;
  CopyLevel(ToBattle(), stage, param);
  for (int32_t i = 0; i < stage.PlayerCnt && i < stage.PlayerData.Max(); ++i) {
    Copy(ToBattle(), *stage.PlayerData[i]->PlayerBattleData, param.m_battlePlayerCreateParam.emplace_back());
  }
  return param;
}

BattleFreqLimitCfg BattleHelper::GetFreqLimitCfg(const net::CSFreqLimitCfg& limit) {
  BattleFreqLimitCfg cfg;
  Copy(ToBattle(), limit, cfg);
  return cfg;
}

void BattleHelper::ConvertInputParamToCsParam(const StartLevelParam& param, net::CSBattleLevelStartParam& start) {
  CopyLevel(ToWire(), start, param);
  start.LevelLogicType = param.m_levelLogicType;
  start.PlayerCount = std::min(param.m_battlePlayerCreateParam.Count(), start.PlayerData.Max());
  for (int32_t i = 0; i < start.PlayerCount; ++i) {
    Copy(ToWire(), *start.PlayerData[i], param.m_battlePlayerCreateParam[i]);
  }
}

void BattleHelper::ConvSnap2Cs(const BattleCore::BattleRuntimeCheckSnap& snap, net::CSBattleRunCheckData& check) {
  check.LeftBattleFightTime = snap.LeftBattleFightTime;
  check.IsWin = snap.IsWin;
  check.IsFinishHideWave = snap.IsFinishHideWave;
  check.MonsterCount = snap.m_listMonsterData.Count();
  check.PlayerCount = std::min(snap.m_listPlayerData.Count(), check.PlayerRunData.Max());
  for (int32_t i = 0; i < check.PlayerCount; ++i) {
    Copy(ToCheck(), *check.PlayerRunData[i], snap.m_listPlayerData[i]);
  }
}

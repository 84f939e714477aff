/*
 * Keeps what the server tells about the player and lets the rest of the game know when it changes.
 * Values are compared with the stored ones, stored, and then announced by an event, so listeners
 * can read the new value from the player. Bag, levels, fashion, emojis and plants live in parts of
 * their own, to which the player passes data and questions on. There is one current player at a
 * time, and there may be none. InGame_player adds the systems and modules around him.
 */
#include "game/player/player_data.h"

#include <limits>

#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/equip.h"
#include "config/rows/player_level.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/proto_util.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/player/current_player.h"
#include "game/player/emoji_data_mgr.h"
#include "game/player/guns/gun_data_mgr.h"
#include "game/player/guns/gun_net_mgr.h"
#include "game/player/items/equip_data.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/player/player_head_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/player/runes/fu_wen_net_mgr.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/player/transformations/bian_shen_data.h"
#include "game/player/transformations/bian_shen_net_mgr.h"
#include "game/tables/head_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/time_util.h"
#include "proto/attribute.h"
#include "proto/level.h"
#include "proto/role.h"
#include "proto/role_data.h"

using ResDef::ChapterConfig;
using ResDef::ChapterType;
using ResDef::CurrencyType;
using ResDef::LevelDifficultType;

namespace {
// Made at first use and never deleted, so it works during static initialization and no player is
// destroyed at exit, when other statics may already be gone.
Ref<PlayerData>& TheCurPlayer() {
  static auto* player = new Ref<PlayerData>;
  return *player;
}

// Stores a new value. False when it was the same.
template <class T, class V>
bool Change(T& value, const V& newValue) {
  // The value is stored before the caller sends its event. Whoever needs the old one has to copy
  // it first, as is done for TotalRmb.
  if (value == newValue) return false;
  value = newValue;
  return true;
}
}  // namespace

// Null while nobody is logged in, so callers check it. The reference is to the holder itself and
// shows another player after SetCurPlayer; copy the Ref to keep this one.
const Ref<PlayerData>& CurPlayer() { return TheCurPlayer(); }
void SetCurPlayer(Ref<PlayerData> player) { TheCurPlayer() = std::move(player); }

// The parts exist before any data comes, so their users needn't check them for null. The leading
// :: is needed where a member has the same name as its type.
PlayerData::PlayerData()
    : HeadInfo(MakeRef<PlayerHeadInfo>()),
      EmojiDataMgr(MakeRef<::EmojiDataMgr>()),
      LevelData(MakeRef<PlayerLevelData>()),
      BianShenData(MakeRef<::BianShenData>()),
      AttrData(MakeRef<GameActorAttrData>()),
      AttrImpactMgr(MakeRef<ActorAttrImpactMgr>()),
      PlantDataMgr(MakeRef<::PlantDataMgr>()),
      PlantExcWeaponDataMgr(MakeRef<::PlantExcWeaponDataMgr>()) {}
PlayerData::~PlayerData() = default;

// Events go out in the middle of the update. A listener to the name, for example, already sees the
// new roleid, but the level and money of before. Moving a line changes what listeners find.
void PlayerData::UpdateRoleBaseData(const net::CSRoleBaseData& data, bool isDirty) {
  roleid = data.RoleID;
  CreateTime = data.CreateTime;
  WorldID = data.WorldID;
  LikeCnt = data.LikeCnt;
  SvrUin = data.Uin;
  // Copied because Change overwrites TotalRmb, and the event needs both amounts.
  uint32_t oldRmb = TotalRmb;
  if (Change(TotalRmb, data.TotalRmb)) GameEvent::Get<IActorLogicEvent>().OnTotalRmbChange(oldRmb, TotalRmb);
  if (Change(TitleID, data.TitleID)) GameEvent::Get<IRoleStyleSettingUI>().TitleInfoChange();
  // Change stands first so that the name is always stored. A role that still has no name sends the
  // event on each update, even though nothing changed.
  if (Change(roleName, data.RoleName) || roleName.empty())
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerNameChange();
  UpdateStamina(data);
  roleNo = data.RoleNO;
  UpdateLevel(data.Level, isDirty);
  UpdateFightVal(data.FightVal, isDirty);
  if (Change(Sign, data.Sign)) GameEvent::Get<IActorLogicEvent>().OnMainPlayerSignDataChange();
  IsFinGuide = data.IsFinGuide == 1;
  if (Change(BodyType, static_cast<RoleBodyType>(data.Sex)))
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerSexDataChange();
  UpdateMoney(data);
  if (Change(LastAddStmaTime, data.LastAddStmaTime))
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerLastAddStmaTimeChange();
  if (Change(DailyBuyStmaCount, data.DailyBuyStmaCount))
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBuyStmaCntChange();
  UpdatePlayerHeadInfo(data);
}

// Stamina is also one of the currencies: listeners to either event hear of it.
void PlayerData::UpdateStamina(const net::CSRoleBaseData& data) {
  // The event needs the old value, and Change overwrites it.
  uint32_t old = Stma;
  if (!Change(Stma, data.Stma)) return;
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerPowerChange(static_cast<int32_t>(old),
                                                             static_cast<int32_t>(Stma));
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerCurrencyChange(CurrencyType::CURRENCY_STMA, old, Stma);
}

void PlayerData::UpdateLevel(uint32_t level, bool isDirty) {
  if (level == m_level) return;
  // Must come before SetLevel, which overwrites m_level. From 10 to 12, OldLevel becomes 10 if
  // isDirty is set and 12 if not, so that loading a player doesn't look like a rise.
  OldLevel = isDirty ? m_level : level;
  SetLevel(level);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerLevelChange();
}

void PlayerData::SetLevel(uint32_t level) {
  constexpr int32_t kLevelMessage = 5;
  // The library hears of a level only when it differs from the last one, also when SetLevel is
  // called directly.
  if (Change(m_level, level)) VqQexLib::DealMessage(kLevelMessage, NumberText(level));
}

void PlayerData::UpdateFightVal(uint32_t fightVal, bool isDirty) {
  uint32_t old = FightVal;
  if (!Change(FightVal, fightVal)) return;
  // The first value after 0 is no news unless isDirty says so; otherwise each login would show a
  // gain.
  bool isNews = old != 0 || isDirty;
  // FightVal is stored by now. Without the main window only the display is skipped, and it isn't
  // made up for later.
  if (!isNews || !Upcall<IUiUpcalls>().HasWindow("GameMainUI")) return;
  // With no old value the new one is given twice: from 0 to 500 is told as 500 to 500, not as a
  // jump.
  GameEvent::Get<IActorLogicEvent>().OnShowFigthChange(old != 0 ? old : fightVal, fightVal);
}

void PlayerData::UpdateMoney(const net::CSRoleBaseData& data) {
  // The stored amount is replaced before either event, and the currency's own event precedes the
  // general one. Experience has only its own. `tell` is a parameter because the events differ in
  // their argument types.
  auto change = [this](CurrencyType type, uint32_t value, auto tell) {
    uint32_t old = GetMoney(type);
    if (old == value) return;
    UpdatePlayerCurrencyData(ToUInt(type), value);
    tell(old, value);
    if (type != CurrencyType::CURRENCY_EXP)
      GameEvent::Get<IActorLogicEvent>().OnMainPlayerCurrencyChange(type, old, value);
  };
  change(CurrencyType::CURRENCY_DIAMOND, data.Diamond, [](uint32_t old, uint32_t now) {
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerDiamondChange(old, now);
  });
  change(CurrencyType::CURRENCY_GOLD, data.Gold,
         [](uint32_t old, uint32_t now) { GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(old, now); });
  change(CurrencyType::CURRENCY_STMA, data.Stma, [](uint32_t old, uint32_t now) {
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerPowerChange(static_cast<int32_t>(old),
                                                               static_cast<int32_t>(now));
  });
  change(CurrencyType::CURRENCY_EXP, data.Exp,
         [](uint32_t old, uint32_t now) { GameEvent::Get<IActorLogicEvent>().OnMainPlayerExpChange(old, now); });
}

void PlayerData::UpdatePlayerHeadInfo(const net::CSRoleBaseData& data) {
  PlayerHeadInfo& head = *HeadInfo;
  // Head and HeadSex together make one key, so a change of either counts as another head.
  uint64_t key = HeadConfigMgr::HeadKey(data.Head, data.HeadSex);
  // One event covers head, frame, picture and chat frame. If all four are the same, nothing is
  // sent and IsCustom keeps its value.
  if (key == head.HeadID && data.HeadFrame == head.HeadFrameiD && data.HeadURL == head.IconUrl &&
      data.ChatFrame == head.ChatFrameID) {
    return;
  }
  head.IsCustom = false;
  head.HeadID = key;
  head.IconUrl = data.HeadURL;
  head.ChatFrameID = data.ChatFrame;
  head.HeadFrameiD = data.HeadFrame;
  GameEvent::Get<IRoleStyleSettingUI>().HeadInfoChange();
}

void PlayerData::UpdateRoleOtherCurrencyData(const net::CSNotifyCurrencyData& data) {
  // Only the first CurrencyCnt entries count. The event goes out for each of them, also when the
  // amount is the same as before.
  for (const auto& entry : Entries(data.CurrencyList, data.CurrencyCnt)) {
    UpdatePlayerCurrencyData(entry->CurrencyType, entry->CurrencyValue);
    UpdatePlayerCurDayAddValueData(entry->CurrencyType, entry->AddValue);
    GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange(static_cast<CurrencyType>(entry->CurrencyType),
                                                                   entry->CurrencyValue);
  }
}

void PlayerData::UpdatePlayerCurrencyData(uint32_t currencyType, uint32_t value) {
  // The type is used as an index. 0 and anything from CURRENCY_MAX on are dropped without a word,
  // so an unknown currency from the server can't write outside the valid range.
  if (currencyType >= 1 && currencyType < ToUInt(CurrencyType::CURRENCY_MAX)) {
    m_allCurrencyData[currencyType] = value;
  }
}

void PlayerData::UpdatePlayerCurDayAddValueData(uint32_t currencyType, uint32_t value) {
  // The same bounds as for the amounts, since both are indexed by type.
  if (currencyType >= 1 && currencyType < ToUInt(CurrencyType::CURRENCY_MAX)) {
    m_allCurDayAddValueCurrencyData[currencyType] = value;
  }
}

void PlayerData::UpdateBagItemData(const net::CSBagData& data) {
  // Stored before the event, so that listeners already count the new items.
  EquipData->UpdateBagItemData(data);
  GameEvent::Get<IActorLogicEvent>().UpdateBagItemData();
}

void PlayerData::UpdataLevelData(const net::CSLevelData& data) {
  LevelData->InitData(data);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerLevelDataChange();
}

void PlayerData::UpdateSimpleBattleRecord(const net::CSBattleSimpleRecordData& data) {
  LevelData->InitBattleSimpleRecordData(data);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerLevelDataChange();
}

void PlayerData::UpdateFashionData(const Ref<net::CSFashionData>& data, bool isDirty) {
  // No event is sent from here; isDirty goes along to FashionData.
  FashionData->UpdateFashionData(data, isDirty);
}

void PlayerData::UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data) {
  EmojiDataMgr->UpdateEmojiData(data);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerEmojiDataChange();
}

void PlayerData::UpdateUsingEmojiData(const Ref<net::CSNotifyUsingEmojiData>& data) {
  EmojiDataMgr->UpdateUsingData(data);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerEmojiDataChange();
}

void PlayerData::SetAttrData(const Ref<net::CSActorAttrData>& data) {
  Ref<net::CSActorAttrData> copy;
  // A copy is kept, so later changes to the message don't reach the player. If copying fails, the
  // attributes stay as they were.
  if (ProtoUtil::Copy(data, copy)) AttrData->Set(copy);
}

void PlayerData::SetAttrData(const Ref<net::CSActorAttrKvData>& data) {
  Ref<net::CSActorAttrKvData> copy;
  if (ProtoUtil::Copy(data, copy)) AttrData->Set(copy);
}

int32_t PlayerData::GetItemCountByItemId(uint32_t itemId) const { return EquipData->GetItemCountByItemId(itemId); }

int32_t PlayerData::CreateDay() const {
  // 0 means that no creation time has been told yet, and so there is no day to count.
  if (CreateTime == 0) return 0;
  auto created = static_cast<uint32_t>(static_cast<int64_t>(TimeUtil::UTCToSvrLocalSec(CreateTime)));
  // The first day is 1: a role made today has a difference of 0, one made yesterday counts 2. Both
  // times are in the server's local time, so the day changes for all players at once.
  return static_cast<int32_t>(TimeUtil::CalcDiffDay(created, TimeUtil::GetSvrLocalSec(), 0)) + 1;
}

// Difficulty and the last parameter play no part: the chapter type alone picks the group. 0 means
// there is none.
int32_t PlayerData::GetCurUnlockChapterID(LevelDifficultType, ChapterType type, int32_t) const {
  Ptr<ChapterGroupInfo> group = LevelData->GetChapterGroupInfo(type);
  return group ? group->UnlockChapterID : 0;
}

int32_t PlayerData::GetMaxNoPassChapterId(LevelDifficultType difficult, ChapterType type) const {
  return GetCurUnlockChapterID(difficult, type, 0);
}

namespace {
int32_t GroupOfChapter(int32_t chapterId) {
  // Chapter 0 stands for none and isn't looked up. The result is then 0, as for a chapter without
  // a row, so callers can pass on what they got.
  Ptr<const ChapterConfig> config = chapterId ? LevelTables().GetChapterCfg(chapterId) : nullptr;
  return config ? config->ChapterGroupID : 0;
}
}  // namespace

int32_t PlayerData::GetMaxNoPassChapterGroupID(LevelDifficultType difficult, ChapterType type) const {
  return GroupOfChapter(GetMaxNoPassChapterId(difficult, type));
}

// Here the difficulty counts, unlike for the unlocked chapter. 0 means no record.
int32_t PlayerData::GetMaxPassChapterID(LevelDifficultType difficult, ChapterType type) const {
  auto record = LevelData->GetSimpleRecordData(difficult, type);
  return record ? record->ChapterID : 0;
}

int32_t PlayerData::GetMaxPassChapterGroupID(LevelDifficultType difficult, ChapterType type) const {
  return GroupOfChapter(GetMaxPassChapterID(difficult, type));
}

// The chapter id is enough to find the record; the difficulty is not used.
int32_t PlayerData::GetMaxPassStage(LevelDifficultType, int32_t chapterId) const {
  Ptr<ChapterInfo> info = LevelData->GetChapterInfo(chapterId);
  return info ? info->MaxPassStage() : 0;
}

bool PlayerData::CanChallengeChapter(Ptr<const ChapterConfig> config) const {
  if (!config) return false;
  for (int32_t needed : config->UnlockChapterCondition) {
    // Zeros in the condition list are empty places and are skipped. Each other chapter must have
    // been passed at least once, and one without data counts as not passed. A list with no ids
    // lets everyone in.
    Ptr<ChapterInfo> info = needed ? LevelData->GetChapterInfo(needed) : nullptr;
    if (needed && (!info || info->PassCount < 1)) return false;
  }
  return true;
}

// The suit row depends on two minimums over what is equipped, so the weakest piece sets it.
Ptr<const ResDef::EquipQualitySuitConfig> PlayerData::GetMyEquipQualitySuitConfig() const {
  return ItemTables().GetEquipQualitySuitCfg(EquipData->GetEquippedMinPinJie(),
                                             EquipData->GetEquippedMinQuality());
}

Ptr<const ResDef::EquipStarLvSuitConfig> PlayerData::GetEquipMinStarLvSuitConfig() const {
  // A fixed entry that doesn't look at the equipment. The method below is the one that goes by the
  // star level the player has.
  constexpr uint32_t kFirstSuit = 4;
  return ItemTables().GetEquipStarLvSuitConfig(kFirstSuit);
}

Ptr<const ResDef::EquipStarLvSuitConfig> PlayerData::GetCurActiveEquipStarLvSuitConfig() const {
  return ItemTables().GetEquipMinStarLvSuitConfig(EquipData->GetEquipMinStarLv());
}

bool PlayerData::CheckPlantIsUnLock(int32_t plant) const { return PlantDataMgr->IsUnLock(plant); }

bool PlayerData::IsActiveFashionById(int32_t id) const {
  Ref<FashionInfo> info = FashionData->GetFashionInfoByID(static_cast<uint32_t>(id));
  // Data for a fashion may exist without it being active, so finding it isn't enough.
  return info && info->IsActive();
}

void InGame_player() {
  AddSystem<FuWenDataMgr, GunDataMgr>();
  AddModule<BianShenNetMgr, ShengWuDataMgr, ShengWuNetMgr, FashionNetMgr, FuWenNetMgr, GunNetMgr, PetDataMgr,
            PetNetMgr, PlantNetMgr, PlantExcWeaponNetMgr>();
  // Plants ask the sources added here for their extra attributes. A part of the game that
  // strengthens plants has to be added too, or its share is missing from every plant's values.
  PlantAttrSources::Add(PlantAttrSource::Plants, &GiveOfPlants);
  PlayerFashionData::AddPlantAttrSources();
  ShengWuDataMgr::AddPlantAttrSources();
  PlantExcWeaponDataMgr::AddPlantAttrSources();
  FuWenDataMgr::AddPlantAttrSources();
}

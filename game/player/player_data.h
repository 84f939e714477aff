// The player who is logged in, as the server tells it. Every change is told to the game (IActorLogicEvent), so
// windows refresh themselves.
#pragma once

#include <optional>
#include <string>

#include "base/delegate.h"
#include "config/rows/player_level.h"
#include "game/player/player_data_base.h"
#include "game/player/player_level_data.h"

namespace ResDef {
struct EquipQualitySuitConfig;
struct EquipStarLvSuitConfig;
}  // namespace ResDef
namespace net {
struct CSActorAttrData;
struct CSActorAttrKvData;
struct CSBagData;
struct CSFashionData;
struct CSNotifyCurrencyData;
struct CSNotifyEmojiData;
struct CSNotifyUsingEmojiData;
struct CSRoleBaseData;
}  // namespace net
struct ActorAttrImpactMgr;
struct BianShenData;
struct EmojiDataMgr;
struct GameActorAttrData;
struct PlantDataMgr;
struct PlantExcWeaponDataMgr;
struct PlayerHeadInfo;

class PlayerData : public PlayerDataBase {
 public:
  PlayerData();
  ~PlayerData() override;

  // `isDirty`: a change while the player is in the game, not the data that comes with the login.
  void UpdateRoleBaseData(const net::CSRoleBaseData& data, bool isDirty);
  void UpdateRoleOtherCurrencyData(const net::CSNotifyCurrencyData& data);
  void UpdateBagItemData(const net::CSBagData& data);
  void UpdataLevelData(const net::CSLevelData& data);
  void UpdateSimpleBattleRecord(const net::CSBattleSimpleRecordData& data);
  void UpdateFashionData(const Ref<net::CSFashionData>& data, bool isDirty);
  void UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data);
  void UpdateUsingEmojiData(const Ref<net::CSNotifyUsingEmojiData>& data);
  void SetAttrData(const Ref<net::CSActorAttrData>& data);
  void SetAttrData(const Ref<net::CSActorAttrKvData>& data);
  // Nothing for a currency that isn't known.
  void UpdatePlayerCurrencyData(uint32_t currencyType, uint32_t value);
  void UpdatePlayerCurDayAddValueData(uint32_t currencyType, uint32_t value);

  uint32_t Level() const { return m_level; }
  void SetLevel(uint32_t level);
  void SetHaveStarUpHero(bool have) { m_haveStarUpHero = have; }
  uint32_t GetMoney(ResDef::CurrencyType type) const { return m_allCurrencyData.Get(ToUInt(type)); }
  uint32_t GetCurDayAddMoneyVal(ResDef::CurrencyType type) const {
    return m_allCurDayAddValueCurrencyData.Get(ToUInt(type));
  }
  int32_t GetItemCountByItemId(uint32_t itemId) const;
  // Days of the server's calendar since the role was made; the first one is 1.
  int32_t CreateDay() const;

  // With `showTip` a missing currency opens the way to get it: to buy gold or stamina, or a text that says how.
  bool CheckCurrencyEnough(ResDef::CurrencyType type, uint32_t need, bool showTip,
                           Delegate<void()> onBuySuccessRes = {});

  // Chapters. 0 or false for kinds without progress.
  int32_t GetCurUnlockChapterID(ResDef::LevelDifficultType difficult, ResDef::ChapterType type,
                                int32_t challengeId) const;
  int32_t GetMaxNoPassChapterId(ResDef::LevelDifficultType difficult, ResDef::ChapterType type) const;
  int32_t GetMaxNoPassChapterGroupID(ResDef::LevelDifficultType difficult, ResDef::ChapterType type) const;
  int32_t GetMaxPassChapterID(ResDef::LevelDifficultType difficult, ResDef::ChapterType type) const;
  int32_t GetMaxPassChapterGroupID(ResDef::LevelDifficultType difficult, ResDef::ChapterType type) const;
  int32_t GetMaxPassStage(ResDef::LevelDifficultType difficult, int32_t chapterId) const;
  bool CanChallengeChapter(Ptr<const ResDef::ChapterConfig> config) const;

  // Bonuses for wearing a whole set. None without one.
  Ptr<const ResDef::EquipQualitySuitConfig> GetMyEquipQualitySuitConfig() const;
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipMinStarLvSuitConfig() const;
  Ptr<const ResDef::EquipStarLvSuitConfig> GetCurActiveEquipStarLvSuitConfig() const;
  bool CheckPlantIsUnLock(int32_t plant) const;
  bool IsActiveFashionById(int32_t id) const;

  uint32_t roleNo = 0;
  uint32_t CreateTime = 0;  // server seconds
  std::string roleName;
  uint32_t OldLevel = 0;  // before the latest change
  int32_t LikeCnt = 0;
  uint32_t Stma = 0;  // stamina
  uint32_t LastAddStmaTime = 0;
  int32_t DailyBuyStmaCount = 0;
  uint32_t FightVal = 0;
  std::optional<std::string> Sign;  // none until the server tells it
  bool IsFinGuide = false;
  uint32_t TitleID = 0;
  uint32_t WorldID = 0;
  uint32_t TotalRmb = 0;
  uint32_t SvrUin = 0;

  Ref<PlayerHeadInfo> HeadInfo;
  Ref<::EmojiDataMgr> EmojiDataMgr;
  Ref<PlayerLevelData> LevelData;
  Ref<::BianShenData> BianShenData;
  Ref<GameActorAttrData> AttrData;
  Ref<ActorAttrImpactMgr> AttrImpactMgr;
  Ref<::PlantDataMgr> PlantDataMgr;
  Ref<::PlantExcWeaponDataMgr> PlantExcWeaponDataMgr;

 private:
  static uint32_t ToUInt(ResDef::CurrencyType type) { return static_cast<uint32_t>(type); }
  void UpdateStamina(const net::CSRoleBaseData& data);
  void UpdateLevel(uint32_t level, bool isDirty);
  void UpdateFightVal(uint32_t fightVal, bool isDirty);
  void UpdateMoney(const net::CSRoleBaseData& data);
  void UpdatePlayerHeadInfo(const net::CSRoleBaseData& data);
  void OfferRemedy(ResDef::CurrencyType type, uint32_t need, Delegate<void()> onBuySuccessRes);
  void OfferGold(uint32_t need, Delegate<void()> onBuySuccessRes);

  uint32_t m_level = 0;
  bool m_haveStarUpHero = false;
  Dict<uint32_t, uint32_t> m_allCurrencyData;
  Dict<uint32_t, uint32_t> m_allCurDayAddValueCurrencyData;
};

// Every kind of record that the game keeps on the device. `IsOfRole`: each player has one of their own. The names
// of the members are those of the stored texts.
#pragma once

#include "game/save/client_save_data.h"

struct DeviceSaveData : BaseClientData {
  static constexpr bool IsOfRole = false;
};
struct RoleSaveData : BaseClientData {
  static constexpr bool IsOfRole = true;
};

// The account that was typed in last.
struct QuickAuthSaveData : DeviceSaveData {
  std::optional<std::string> m_uuid;
  std::optional<std::string> m_pwd;  // stored only in protected form
  void Members(SaveMembers& members) override;
  void AfterLoad() override;

 private:
  bool m_wasReadable = false;
};

struct LoginSaveData : DeviceSaveData {
  uint32_t m_uin = 0;  // whose servers these are
  int32_t m_lastLoginSvrId = -1;
  int32_t m_lastLoginTime = 0;
  int32_t m_switchLoginSvrId = -1;
  void Members(SaveMembers& members) override {
    members("uin", m_uin);
    members("last_login_svr", m_lastLoginSvrId);
    members("last_login_time", m_lastLoginTime);
    members("switch_login_svr", m_switchLoginSvrId);
  }
};

// The settings of many features. Above 0 is on, unless it is a volume in percent.
struct SystemSaveData : DeviceSaveData {
  enum sType : int32_t {
    manualLodLevel,
    musicOn,
    soundOn,
    musicVal,
    soundVal,
    inviteVibrateOff,
    battleVibrateData,
    hideElementalDamage,
    teamInvite,  // 1: no invitations from strangers
    battlePlantComposeLvOff,
    skipDrawCardAnim,
    closeBattleDamageTips,
    hideAddMiniPrograms,
    keepBattlePlantAnim,
    skipDrawUpAnim,
    isSkipSkillBoxUI,
    SquareTurnTableSkipAnim,
    goldNotEnoughChgTime,
    skipShengWuDrawCardAnim,
    isAutoLearnSkillInBattle,
    skipCelebrationTurntable,
    ToggleFilterThreeStar,
    SkipStarSkyWishAnim,
    SkipNianAnim,
    catacombsTreasureAuto,  // only keeps its place: ActorSaveData has it for each player
    Max
  };
  List<int32_t> settingParams = {1, 1, 1, 50, 50, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0};
  void Members(SaveMembers& members) override { members("settingParams", settingParams); }
  // Earlier versions had fewer settings.
  void AfterLoad() override {
    if (settingParams.Count() < Max) settingParams.resize(Max);
  }
};

struct ClientSaveDataHelper {
  using sType = SystemSaveData::sType;
  static int32_t GetSettingVal(const SystemSaveData& saveData, sType type) { return saveData.settingParams[type]; }
  static void SetSettingVal(SystemSaveData& saveData, sType type, int32_t val) {
    saveData.settingParams[type] = val;
  }
  static void SetSettingValAndSave(SystemSaveData& saveData, sType type, int32_t val) {
    SetSettingVal(saveData, type, val);
    saveData.Save();
  }
};

inline int32_t SavedSetting(SystemSaveData::sType type) {
  return ClientSaveDataHelper::GetSettingVal(Saved<SystemSaveData>(), type);
}
inline void SaveSetting(SystemSaveData::sType type, int32_t value) {
  ClientSaveDataHelper::SetSettingValAndSave(Saved<SystemSaveData>(), type, value);
}

struct ActorSaveData : RoleSaveData {
  int32_t LastSelectChapterID = -1;
  int32_t HavePassGuide = 0;
  int32_t IsNeedShowFirstCharge = 1;
  int32_t IsNeedShowSecondCharge = 1;
  int32_t DivisionID = 1;
  int32_t DivisionScore = 0;
  int32_t IsNeedShowLoginReward = 1;
  int32_t m_lastDailyAutoShowTime = 0;
  int32_t LoginRewardSaveTime = 1;
  int32_t MatchInfoSaveTime = 1;
  int32_t LastGameSpeed = 1;
  int32_t LastVipGameSpeed = 0;
  int32_t LastRealTimeGameSpeed = 1;
  int32_t LastGetTiLiTime = 0;
  int32_t ToDayThisGetTiLiVal = 0;
  int32_t IsPassHeroSettingGuide = 0;
  int32_t IsSkipSuperWelfareWheelAnim = 0;
  int32_t IsSkipYongPanAnim = 0;
  int32_t IsSkipNatureCallAnim = 0;
  int32_t RoleEquipDisassembleQua = 0;
  int32_t RoleEquipDisassembleGrade = 0;
  List<uint32_t> RoleEquipDisassembleSpared;  // pieces that the player keeps, whatever the two filters choose
  int32_t LastStoreCommentClickTime = 0;
  int32_t CatacombsSkipFirstPop = 0;
  int32_t LastPvpZhanLingBuyFirstPop = 0;
  int32_t IsClickMiniGame = 0;
  int32_t SweepsOnlyForFree = 0;  // he buys no attempts when he sweeps all resource levels
  int32_t CatacombsAuto = 0;
  int32_t NextPaidChat = 0;      // which of the day's paid messages to the world comes next; 0: it is free
  int32_t NextPaidChatTime = 0;  // when the server has told it
  void Members(SaveMembers& members) override;
};

struct FashionSaveData : RoleSaveData {
  List<uint32_t> FasshionIDs;
  void Members(SaveMembers& members) override { members("FasshionIDs", FasshionIDs); }
};

struct MiniGameSaveData : DeviceSaveData {
  int32_t HaveFirstSubscribe = 0;
  Dict<int32_t, int32_t> LastSubscribeTimeDic;  // by kind of subscription
  void SaveLastSubscribeTime(int32_t subscribeType, int32_t time) { LastSubscribeTimeDic[subscribeType] = time; }
  int32_t GetLastSubscribeTime(int32_t subscribeType) const { return LastSubscribeTimeDic.Get(subscribeType); }
  void Members(SaveMembers& members) override {
    members("HaveFirstSubscribe", HaveFirstSubscribe);
    members("LastSubscribeTimeStr", LastSubscribeTimeDic);
  }
};

struct DialogueSaveData : RoleSaveData {
  List<uint32_t> PlayList;
  void Members(SaveMembers& members) override { members("DialogueList", PlayList); }
};

struct ConsumeRankSaveData : DeviceSaveData {
  int32_t m_lastConsumeRankDay = 0;
  void Members(SaveMembers& members) override { members("Consume_LastConsumeRankDay", m_lastConsumeRankDay); }
};

struct FastTourSaveData : DeviceSaveData {
  std::optional<std::string> m_lastFastTourTimeStr;
  int32_t m_lastFastTourMutiple = 0;
  void Members(SaveMembers& members) override {
    members("Tour_LastFastTourTime", m_lastFastTourTimeStr);
    members("Tour_LastFastTourMutiple", m_lastFastTourMutiple);
  }
};

struct DrawCardSaveData : RoleSaveData {
  int32_t DrawCard_Decompose = 0;
  Dict<int32_t, int32_t> DrawCard_SelectablePoolDic;
  void Members(SaveMembers& members) override {
    members("DrawCard_Decompose", DrawCard_Decompose);
    members.Entries(DrawCard_SelectablePoolDic);
  }
};

struct ActivityPageTipsSaveData : RoleSaveData {
  int32_t LastShowWorldBossTipsTime = 0;
  int32_t LastShowOfferRewardCanSendTipsTime = 0;
  void Members(SaveMembers& members) override {
    members("ActivityPageTips_LastShowWorldBossTipsTime", LastShowWorldBossTipsTime);
    members("ActivityPageTips_LastShowOfferRewardCanSendTipsTime", LastShowOfferRewardCanSendTipsTime);
  }
};

// Items and head icons that the player has seen: they lose their red dot.
struct NewItemRedSaveData : DeviceSaveData {
  List<uint32_t> ItemList;
  void Members(SaveMembers& members) override { members("ItemList", ItemList); }
};

struct NewBagWeaponRedSaveData : RoleSaveData {
  List<int32_t> WeaponIDList;
  void Members(SaveMembers& members) override { members("WeaponIDList", WeaponIDList); }
};

struct NewCanActiveHeadIconSaveData : RoleSaveData {
  List<int32_t> HeadIconIDList;
  void Members(SaveMembers& members) override { members("HeadIconIDList", HeadIconIDList); }
};

struct GreatAdventureRedSaveData : DeviceSaveData {
  List<int32_t> LastChooseIndexs;
  void Members(SaveMembers& members) override { members("LastGreatAdventureRed", LastChooseIndexs); }
};

struct KeepSkillSaveData : RoleSaveData {
  int32_t IsSkipAnim = 0;
  void Members(SaveMembers& members) override { members("KeepSkill_IsSkipAnim", IsSkipAnim); }
};

struct ChatSaveData : DeviceSaveData {
  int32_t LastReportTime = 0;
  void Members(SaveMembers& members) override { members("ChatSaveData_LastReportTime", LastReportTime); }
};

struct ZhanLingPopSettingSaveData : RoleSaveData {
  Dict<int32_t, int32_t> ZhanLingPopSettingDic;
  void Members(SaveMembers& members) override { members.Entries(ZhanLingPopSettingDic); }
};

// Red dots of activities, each under a name of its own.
struct NewActivityRedSaveData : DeviceSaveData {
  Dict<std::string, int32_t> m_recordDic;
  void Members(SaveMembers& members) override { members.Entries(m_recordDic); }
};

struct StoreCommentSaveData : DeviceSaveData {
  int32_t IsCommented = 0;
  void Members(SaveMembers& members) override { members("StoreCommentSaveData_IsCommented", IsCommented); }
};

struct GemSelectSaveData : RoleSaveData {
  List<int32_t> m_typePlayerSelect;
  List<int32_t> m_levelPlayerSelect;
  void Members(SaveMembers& members) override {
    members("TypeSelectList", m_typePlayerSelect);
    members("LevelSelectList", m_levelPlayerSelect);
  }
};

struct FuWenSelectSaveData : RoleSaveData {
  List<int32_t> m_attrPlayerSelect;
  List<int32_t> m_levelPlayerSelect;
  void Members(SaveMembers& members) override {
    members("FuWenAttrSelectList", m_attrPlayerSelect);
    members("FuWenLevelSelectList", m_levelPlayerSelect);
  }
};

struct NaturecallSkipSetting : RoleSaveData {
  int32_t AutoQuality = 0;
  int32_t AutoQualityAndNum = 0;
  int32_t IsSetting = 0;
  void Members(SaveMembers& members) override {
    members("NaturecallSkipSetting_AutoQuality", AutoQuality);
    members("NaturecallSkipSetting_AutoQualityAndNum", AutoQualityAndNum);
    members("NaturecallSkipSetting_IsSetting", IsSetting);
  }
};

struct SaveDiscountsSaveData : RoleSaveData {
  Dict<int32_t, int32_t> SaveDiscountsDic;
  void Members(SaveMembers& members) override { members.Entries(SaveDiscountsDic); }
};

struct HomeFarmSaveData : DeviceSaveData {
  int64_t StealLogLastEventTime = 0;
  int64_t HelpLogLastEventTime = 0;
  void Members(SaveMembers& members) override {
    members("HomeFarm_StealLogLastEventTime", StealLogLastEventTime);
    members("HomeFarm_HelpLogLastEventTime", HelpLogLastEventTime);
  }
};

struct GuideHandbookSaveData : RoleSaveData {
  List<uint32_t> FirstGuideHandbookList;
  void Members(SaveMembers& members) override { members("FirstGuideHandbookList", FirstGuideHandbookList); }
};

struct CommFlagSaveData : DeviceSaveData {
  int32_t Login_IsFirstOpenUserPrivacy = 0;
  int32_t Login_SetAgreeUserPrivacy = 0;
  int32_t Login_IsConsentAgreement = 0;
  int32_t VqLogger_IsCloseLog2 = 0;  // above 0: the player closed the log
  int32_t HideBattleGm = 0;
  void Members(SaveMembers& members) override {
    members("Login_IsFirstOpenUserPrivacy", Login_IsFirstOpenUserPrivacy);
    members("Login_SetAgreeUserPrivacy", Login_SetAgreeUserPrivacy);
    members("Login_IsConsentAgreement", Login_IsConsentAgreement);
    members("VqLogger_IsCloseLog2", VqLogger_IsCloseLog2);
    members("HideBattleGm", HideBattleGm);
  }
};

struct CommAccountSaveData : RoleSaveData {
  int32_t IsCheckPersonSetting = 0;
  void Members(SaveMembers& members) override { members("IsCheckPersonSetting", IsCheckPersonSetting); }
};

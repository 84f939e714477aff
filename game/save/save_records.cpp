#include "game/save/save_records.h"

#include "game/save/protected_text.h"

void QuickAuthSaveData::Members(SaveMembers& members) {
  members("uuid", m_uuid);
  std::optional<std::string> secret = m_pwd ? ProtectText(*m_pwd) : std::nullopt;
  members("pwd_protected", secret);
  if (secret) m_pwd = RevealText(*secret);
  // Earlier versions wrote the password itself. It is read once and never written.
  std::optional<std::string> readable;
  members("pwd", readable);
  m_wasReadable = readable && !readable->empty();
  if (m_wasReadable) m_pwd = readable;
}

void QuickAuthSaveData::AfterLoad() {
  if (m_wasReadable) Save();
}

void ActorSaveData::Members(SaveMembers& members) {
  members("LastSelectChapterID", LastSelectChapterID);
  members("HavePassGuide", HavePassGuide);
  members("IsNeedShowFirstCharge", IsNeedShowFirstCharge);
  members("IsNeedShowSecondCharge", IsNeedShowSecondCharge);
  members("DivisionID", DivisionID);
  members("DivisionScore", DivisionScore);
  members("IsNeedShowLoginReward", IsNeedShowLoginReward);
  members("m_lastDailyAutoShowTime", m_lastDailyAutoShowTime);
  members("LoginRewardSaveTime", LoginRewardSaveTime);
  members("MatchInfoSaveTime", MatchInfoSaveTime);
  members("LastGameSpeed", LastGameSpeed);
  members("LastVipGameSpeed", LastVipGameSpeed);
  members("LastRealTimeGameSpeed", LastRealTimeGameSpeed);
  members("LastGetTiLiTime", LastGetTiLiTime);
  members("ToDayThisGetTiLiVal", ToDayThisGetTiLiVal);
  members("IsPassHeroSettingGuide", IsPassHeroSettingGuide);
  members("IsSkipSuperWelfareWheelAnim", IsSkipSuperWelfareWheelAnim);
  members("IsSkipYongPanAnim", IsSkipYongPanAnim);
  members("IsSkipNatureCallAnim", IsSkipNatureCallAnim);
  members("RoleEquipDisassembleQua", RoleEquipDisassembleQua);
  members("RoleEquipDisassembleGrade", RoleEquipDisassembleGrade);
  members("RoleEquipDisassembleSpared", RoleEquipDisassembleSpared);
  members("StoreComment_LastClickTime", LastStoreCommentClickTime);
  members("CatacombsSkipFirstPop", CatacombsSkipFirstPop);
  members("LastPvpZhanLingBuyFirstPop", LastPvpZhanLingBuyFirstPop);
  members("IsClickMiniGame", IsClickMiniGame);
  members("SweepsOnlyForFree", SweepsOnlyForFree);
  members("CatacombsAuto", CatacombsAuto);
  members("NextPaidChat", NextPaidChat);
  members("NextPaidChatTime", NextPaidChatTime);
}

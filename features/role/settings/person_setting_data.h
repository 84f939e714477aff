// What the server keeps of the player's settings: how often he has changed his name and his body. And the requests
// of the settings windows: a new name, a gift code, feedback to the makers.
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSChangePlayerInfoRes;
struct CSGetChannelGiftRes;
struct CSSettingData;
}  // namespace net

// All 0 until the server tells them.
class PersonSettingDataMgr : public BaseLogicSys<PersonSettingDataMgr> {
 public:
  void HandleNotifySettingData(const net::CSSettingData& data);
  void OnRoleLogout() override;
  bool CheckCanChangePlayerInfo() const;  // today

  uint32_t ChangeNameCnt = 0, DailyChangeNameCnt = 0;
  uint32_t ChangeBodyTypeCnt = 0, DailyChangeBodyTypeCnt = 0;
  uint32_t ChangePlayerInfoCnt = 0, DailyChangePlayerInfoCnt = 0;  // either, or both at once
};

class PersonSettingNetMgr : public DataCenterModule<PersonSettingNetMgr> {
 public:
  void Init() override;

  // The reply names neither: the new name and body come with the role's data.
  void ChangeRoleNameAndSexReq(const std::string& roleName, uint8_t sex);
  void ExchangeGiftReq(const std::string& code);
  void SendReflectionReq(const std::string& content);

 private:
  void HandleNotifySettingData(const Ref<net::CSSettingData>& notify);
  void ChangeRoleNameAndSexRes(const Ref<net::CSChangePlayerInfoRes>&) {}
  void OnExchangeGift(CSMsgResult result, const Ref<net::CSGetChannelGiftRes>& reply);
  void OnReflection(CSMsgResult result, const std::string& response);
};

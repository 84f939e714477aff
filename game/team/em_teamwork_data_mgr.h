// The mode without an end, for two (TeamPlayType::EmTeam): its chapter, how far the player has come, and his
// tickets. Everything is 0 until the server tells it (ITeamUI.OnUpdateEmTeamworkData).
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class FuncType : int32_t;
}
namespace net {
struct CSNotifyTeamHellData;
}

class EmTeamworkDataMgr : public BaseLogicSys<EmTeamworkDataMgr> {
 public:
  EmTeamworkDataMgr();
  ~EmTeamworkDataMgr() override;
  bool OnInit() override;
  void OnRoleLogout() override;

  const net::CSNotifyTeamHellData& Data() const { return *m_data; }
  bool HasFreeTicket() const;
  // The red point of the ticket alone. That of the function tells of a partner in the room, too.
  static constexpr auto kTicketPoint = static_cast<ResDef::FuncType>(-1);

 private:
  void UpdateEmTeamHellData(const Ref<net::CSNotifyTeamHellData>& data);

  Ref<net::CSNotifyTeamHellData> m_data;  // always one
  bool m_isTold = false;
};

/*
 * Carries server messages about activities to the UI events. The opening time travels inside its
 * event, while the DaoKe event has no data: its listeners read the stored config through
 * GetDaoKeCfg.
 */
#include "game/welfare/activity_notices.h"

#include "config/rows/activity.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "proto/activity.h"
#include "proto/spring_nien.h"

void MainActivityNetMgr::GetActivityNextOpenTimeReq(ResDef::ActivityType activity) {
  Request<net::CSGetActivityNextOpenTimeReq> request;
  request->ActivityType = static_cast<int32_t>(activity);
  const auto hear = [](const Ref<net::CSGetActivityNextOpenTimeRes>& reply) {
    GameEvent::Get<ICommUI>().UpdateActivityNextOpenTime(reply->ActivityType, reply->OpenTime);
  };
  request.Send<net::CSGetActivityNextOpenTimeRes>(this, hear, false);
}

void DaoKeMgr::Init() { RegCmdHandle<&DaoKeMgr::NotifyDaoKeCfgData>(this); }
void DaoKeMgr::NotifyDaoKeCfgData(const Ref<net::CSNotifyDaoKePrizeConfig>& notify) {
  // Stored before the event goes out, or a listener that reads the config in its handler would get
  // the old one.
  m_config = notify;
  GameEvent::Get<IWelfareUI>().UpdateDaoKeData();
}

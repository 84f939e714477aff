#include "game/data/red_node_mgr.h"

#include "base/number.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"

void RedNodeDataMgr::UpdateNotifyRedNodeData(const Ref<net::CSNotifyRedNodeData>& data) {
  m_redNodeDict.Clear();
  for (const auto& entry : Entries(data->RedNodeList, data->RedNodeCount)) {
    m_redNodeDict[static_cast<net::RedNodeType>(entry->RedNodeType)] = entry->RedNodeParam;
  }
  if (CurPlayer()) {
    bool isActive = HaveRedNode(net::RedNodeType::RedNodeTypeHeroOneKeyStarUp);
    CurPlayer()->SetHaveStarUpHero(isActive);
    GameEvent::Get<IActorLogicEvent>().RefreshHaveStarUpRedNode(isActive);
  }
  GameEvent::Get<ICommUI>().UpdateRedData();
}

void RedNodeNetMgr::Init() { RegCmdHandle<&RedNodeDataMgr::UpdateNotifyRedNodeData>(&RedNodeDataMgr::Instance()); }

void RedNodeNetMgr::ClearRedNodeReq(net::RedNodeType nodeType) {
  Request<net::CSClearRedNodeReq> request;
  request->RedNodeType = ToInt(nodeType);
  request->RedNodeParam = RedNodeDataMgr::Instance().GetRedNodeParam(nodeType);
  request.Send<net::CSClearRedNodeRes>();
}

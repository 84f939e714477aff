/*
 * Keeps the red nodes that the server reports, by type, tells the windows about changes, and asks
 * the server to clear single nodes.
 */
#include "client/data/red_node_mgr.h"

#include "base/number.h"
#include "client/event/IActorLogicEvent.h"
#include "client/event/ICommUI.h"
#include "client/event/game_event.h"
#include "client/player/current_player.h"
#include "net/client/request.h"

// The message replaces the whole set: a type that it doesn't list is gone afterwards, and of two
// entries with one type the later counts.
void RedNodeDataMgr::UpdateNotifyRedNodeData(const Ref<net::CSNotifyRedNodeData>& data) {
  m_redNodeDict.Clear();
  for (int32_t i = 0; i < data->RedNodeCount; ++i) {
    const net::CSRedNodeEntry& entry = *data->RedNodeList[i];
    m_redNodeDict[static_cast<net::RedNodeType>(entry.RedNodeType)] = entry.RedNodeParam;
  }
  if (CurPlayer()) {
    bool isActive = HaveRedNode(net::RedNodeType::RedNodeTypeHeroOneKeyStarUp);
    CurPlayer()->SetHaveStarUpHero(isActive);
    GameEvent::Get<IActorLogicEvent>().RefreshHaveStarUpRedNode(isActive);
  }
  GameEvent::Get<ICommUI>().UpdateRedData();
}

void RedNodeNetMgr::Init() { RegCmdHandle<&RedNodeDataMgr::UpdateNotifyRedNodeData>(&RedNodeDataMgr::Instance()); }

// Sends back the parameter stored for this type; OnClearRedNode() takes the reply.
void RedNodeNetMgr::ClearRedNodeReq(net::RedNodeType nodeType) {
  Request<net::CSClearRedNodeReq> request;
  request->RedNodeType = ToInt(nodeType);
  request->RedNodeParam = RedNodeDataMgr::Instance().GetRedNodeParam(nodeType);
  request.Send<&RedNodeNetMgr::OnClearRedNode>(this);
}

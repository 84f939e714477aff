#include "client/data/red_node_mgr.h"

#include "base/number.h"
#include "client/event/IActorLogicEvent.h"
#include "client/event/ICommUI.h"
#include "client/event/game_event.h"
#include "client/player/current_player.h"
#include "client/player/tips.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/command.h"
#include "proto/result.h"

void RedNodeDataMgr::UpdateNotifyRedNodeData(const net::CSNotifyRedNodeData& data) {
  m_redNodeDict.Clear();
  for (int32_t i = 0; i < data.RedNodeCount; ++i) {
    const net::CSRedNodeEntry& entry = *data.RedNodeList[i];
    m_redNodeDict[static_cast<net::RedNodeType>(entry.RedNodeType)] = entry.RedNodeParam;
  }
  if (CurPlayer()) {
    bool isActive = HaveRedNode(net::RedNodeType::RedNodeTypeHeroOneKeyStarUp);
    CurPlayer()->SetHaveStarUpHero(isActive);
    GameEvent::Get<IActorLogicEvent>().RefreshHaveStarUpRedNode(isActive);
  }
  GameEvent::Get<ICommUI>().UpdateRedData();
}

void RedNodeNetMgr::Init() {
  GameClient::Instance().RegCmdHandle(4600, CSMsgDelegate::Of<&RedNodeNetMgr::HandleNotifyRedNodeData>(this));
}

void RedNodeNetMgr::HandleNotifyRedNodeData(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyRedNodeData>(result, msg)) return;
  if (msg->Body->NotifyRedNodeData) {
    RedNodeDataMgr::Instance().UpdateNotifyRedNodeData(*msg->Body->NotifyRedNodeData);
  }
}

void RedNodeNetMgr::ClearRedNodeReq(net::RedNodeType nodeType) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(4603);
  req->Body->ClearRedNodeReq->RedNodeType = ToInt(nodeType);
  req->Body->ClearRedNodeReq->RedNodeParam = RedNodeDataMgr::Instance().GetRedNodeParam(nodeType);
  GameClient::Instance().SendCSMsg(req, 4604, CSMsgDelegate::Of<&RedNodeNetMgr::OnClearRedNode>(this));
}

void RedNodeNetMgr::OnClearRedNode(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSClearRedNodeRes>(result, msg)) return;
  const net::ProtoResult& answer = *msg->Body->ClearRedNodeRes->Result;
  if (answer.Ret != 0) ShowTip(answer);
}

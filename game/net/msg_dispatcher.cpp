#include "game/net/msg_dispatcher.h"

#include <algorithm>
#include <span>
#include <utility>

#include "base/codec/field_access.h"
#include "base/console.h"
#include "core/log/vq_logger.h"
#include "core/time/game_time.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/late_prizes.h"
#include "game/net/owed_answers.h"
#include "proto/command.h"
#include "proto/result.h"

namespace {
constexpr int32_t kChecksPerUpdate = 10;

Ref<net::CSBootyAwardList> PrizesIn(const net::CSPkg& answer) {
  const auto* message = static_cast<ProtoBase::ProtoBaseStruct*>(answer.Body->Member(answer.Head->Cmd));
  if (!message) return nullptr;
  const std::span fields(message->Table().Fields, message->Table().FieldCount);
  const auto found = std::ranges::find(fields, &net::tables::CSBootyAwardList, &ProtoBase::Field::Nested);
  if (found == fields.end()) return nullptr;
  return Ref(static_cast<net::CSBootyAwardList*>(ProtoBase::GetRef(ProtoBase::Bytes(message) + found->Offset)));
}
}  // namespace

void MsgDispatcher::RegSeqHandle(uint32_t seq, int32_t resCmdID, CSMsgDelegate handle) {
  Waiting& waiting = m_waiting[seq & 0xFF];
  if (waiting.Handle && waiting.Seq == seq) GameEvent::Get<ICommUI>().FinWaitUI(seq);
  if (waiting.Handle && waiting.Seq != seq) Finish(waiting, CSMsgResult::MsgTimeOut, nullptr);
  waiting = {std::move(handle), GameTime::unscaledTime, seq, resCmdID};
}

// The place is free before the handler runs: it may send the next request, or throw.
void MsgDispatcher::Finish(Waiting& waiting, CSMsgResult result, const Ref<net::CSPkg>& msg) {
  const Waiting late{nullptr, 0, waiting.Seq, waiting.ResCmdID};  // its answer may still bring prizes
  Waiting finished = std::exchange(waiting, result == CSMsgResult::MsgTimeOut ? late : Waiting());
  if (finished.Seq != 0) GameEvent::Get<ICommUI>().FinWaitUI(finished.Seq);
  finished.Handle(result, msg);
}

void MsgDispatcher::Update() {
  for (int32_t i = 0; i < kChecksPerUpdate; ++i) {
    m_dwLastCheckIndex = (m_dwLastCheckIndex + 1) & 0xFF;
    Waiting& waiting = m_waiting[m_dwLastCheckIndex];
    if (!waiting.Handle || GameTime::unscaledTime <= waiting.RegTime + m_timeout) continue;
    if (OwedAnswers::Instance().IsRepeated(waiting.Seq)) continue;
    VqLogger::Error("msg timeout, resCmdID[{0}], reqSeq[{1}]", waiting.ResCmdID, waiting.Seq);
    Finish(waiting, CSMsgResult::MsgTimeOut, nullptr);
  }
}

void MsgDispatcher::GiveUpAll() {
  for (Waiting& waiting : m_waiting) {
    if (waiting.Handle) {
      Guarded("request given up", [&] { Finish(waiting, CSMsgResult::NetworkError, nullptr); });
    }
    waiting = {};
  }
}

void MsgDispatcher::NotifyMsg(const Ref<net::CSPkg>& msg) {
  // A handler may cause another packet to be read into the same object.
  int32_t cmdID = msg->Head->Cmd;
  uint32_t echo = msg->Head->Echo;
  const bool isHeard = NotifyCmdHandle(cmdID, CSMsgResult::NoError, msg);
  Waiting& waiting = m_waiting[echo & 0xFF];
  if (waiting.Seq != echo || waiting.ResCmdID != cmdID) return;
  if (waiting.Handle) return Finish(waiting, CSMsgResult::NoError, msg);
  waiting = {};
  if (const auto prizes = isHeard ? nullptr : PrizesIn(*msg)) OnLatePrizes(prizes);
}

void MsgDispatcher::NotifyMiniMsg(const Ref<net::CSMiniPkg>& msg, uint32_t answered) {
  static const auto pkg = MakeRef<net::CSPkg>();
  pkg->Head->Magic = msg->Head->Magic;
  pkg->Head->Cmd = msg->Head->Cmd;
  pkg->Head->PkgLen = msg->Head->PkgLen;
  pkg->Head->Echo = answered;
  pkg->Body = msg->Body;
  NotifyMsg(pkg);
}

bool MsgDispatcher::NotifyCmdHandle(int32_t cmdID, CSMsgResult result, const Ref<net::CSPkg>& pkg) {
  auto found = m_mapCmdHandle.find(cmdID);
  if (found == m_mapCmdHandle.end()) return false;
  struct Depth {
    MsgDispatcher& dispatcher;
    explicit Depth(MsgDispatcher& d) : dispatcher(d) { ++dispatcher.m_depth; }
    ~Depth() {
      if (--dispatcher.m_depth == 0) dispatcher.DropRemoved();
    }
  } depth(*this);
  const std::vector<CSMsgDelegate>& handles = found->second;
  size_t count = handles.size();
  bool heard = false;
  for (size_t i = 0; i < count; ++i) {
    if (!handles[i]) continue;
    heard = true;
    handles[i](result, pkg);
  }
  return heard;
}

void MsgDispatcher::RegCmdHandle(int32_t cmdID, CSMsgDelegate handle) {
  std::vector<CSMsgDelegate>& handles = m_mapCmdHandle[cmdID];
  if (std::find(handles.begin(), handles.end(), handle) != handles.end()) {
    VqLogger::Error("-------------repeat RegCmdHandle:{0}-----------", cmdID);
  }
  handles.push_back(std::move(handle));
}

void MsgDispatcher::RmvCmdHandle(int32_t cmdID, const CSMsgDelegate& handle) {
  auto list = m_mapCmdHandle.find(cmdID);
  if (list == m_mapCmdHandle.end()) return;
  auto found = std::find(list->second.begin(), list->second.end(), handle);
  if (found == list->second.end()) return;
  if (m_depth > 0) VqLogger::Error("-------------remove cmd handle on loop:{0}-----------", cmdID);
  *found = nullptr;
  m_removedFrom.push_back(cmdID);
  if (m_depth == 0) DropRemoved();
}

void MsgDispatcher::DropRemoved() {
  for (int32_t cmdID : m_removedFrom) {
    std::erase_if(m_mapCmdHandle[cmdID], [](const CSMsgDelegate& handle) { return !handle; });
  }
  m_removedFrom.clear();
}

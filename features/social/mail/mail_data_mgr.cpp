#include "features/social/mail/mail_data_mgr.h"

#include <algorithm>
#include <utility>

#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IMailUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/player/features.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/mail.h"

namespace {
// An expired mail isn't kept by the server any more: it neither opens nor gives anything.
bool HasExpired(const net::CSMailListData& mail) {
  return mail.ExpireTime != 0 && int64_t{mail.ExpireTime} <= TimeUtil::GetServerSeconds();
}
bool HasLeft(const net::CSMailListData& mail) {
  return mail.HaveAttach != 0 && mail.AttachFetched == 0 && !HasExpired(mail);
}

// Adds rewards to a list. Those that don't fit any more aren't shown; the player has them all the same.
void AddRewards(const net::CSBootyAwardList& from, net::CSBootyAwardList& to) {
  for (int32_t i = 0; i < from.AwardItemCnt && to.AwardItemCnt < to.AwardItem.Max(); ++i) {
    to.AwardItem.Set(to.AwardItemCnt++, from.AwardItem[i]);
  }
}
}  // namespace

void MailDataMgr::Init() {
  RegCmdHandle<&MailDataMgr::OnNewMail>(this);
  RegCmdHandle<&MailDataMgr::OnQueryMailList>(this);
  // However late these answers are: what he has taken isn't offered again.
  RegCmdHandle<&MailDataMgr::OnFetchMailAttach>(this);
  RegCmdHandle<&MailDataMgr::OnFetchAllMailAttach>(this);
  GameEvent::AddListener<&MailDataMgr::ListAnew>(ICommLogicEvent_Event::OnRoleReconnected, this);
  // Called again at the end of the logout: what others do then may have filled the mailbox again.
  Features().OnRoleLogout.Add<&MailDataMgr::OnRoleLogout>(this);
}

void MailDataMgr::OnRoleLogout() {
  m_latestMailTime = 0;
  m_mailData.Clear();
  m_mailListData.clear();
  m_deleted.clear();
}

void MailDataMgr::QueryMailList() {
  Request<net::CSMailQueryListReq> request;
  request->LatestTime = m_latestMailTime;
  AskUntilAnswered<net::CSMailQueryListRes>(request);
}

// For when only the server knows what he has read and taken, maybe on another device.
void MailDataMgr::ListAnew() {
  m_latestMailTime = 0;
  m_mailData.Clear();
  QueryMailList();
}

void MailDataMgr::OnQueryMailList(Result result, const Ref<net::CSMailQueryListRes>& reply) {
  if (result != Result::NoError) {
    ShowTip(20180001);
    return ShowTip(result);
  }
  uint32_t latest = 0;
  for (int32_t i = 0; i < reply->MailCount; ++i) latest = std::max(latest, TakeListed(reply->MailListData[i]));
  // After a full reply the server has more, also when the list holds newer ones already.
  const bool isFull = reply->MailCount == reply->MailListData.Max();
  m_latestMailTime = isFull ? latest : std::max(m_latestMailTime, latest);
  SortMails();
  GameEvent::Get<IMailUI>().RefreshMailList();
  GameEvent::Get<IMailUI>().UpdateMail();
}

// What was read or taken stays so: the answer may be older than that. Answers when the mail was sent.
uint32_t MailDataMgr::TakeListed(const Ref<net::CSMailListData>& told) {
  const Ref<net::CSMailListData> mail = Listed(told->MailID);
  if (!mail) {
    if (!m_deleted.contains(told->MailID)) m_mailListData.push_back(told);
    return told->SendTime;
  }
  const bool isTakenNow = mail->AttachFetched == 0 && told->AttachFetched != 0;
  mail->ReadTime = std::max(mail->ReadTime, told->ReadTime);
  mail->AttachFetched = std::max(mail->AttachFetched, told->AttachFetched);
  if (isTakenNow) GameEvent::Get<IMailUI>().GetReward(told->MailID);  // the open mail would still offer it
  return mail->SendTime;
}

void MailDataMgr::QueryMailDetail(uint64_t mailId) {
  Request<net::CSMailQueryDetailReq> request;
  request->MailID = mailId;
  request.Send<&MailDataMgr::OnQueryMailDetail>(this);
}

void MailDataMgr::OnQueryMailDetail(Result result, const Ref<net::CSMailQueryDetailRes>& reply) {
  if (result != Result::NoError) {
    ShowTip(20180002);
    return ShowTip(result);
  }
  if (IsRefused(*reply->Result)) return;
  KeepMail(reply->MailData);
  GameEvent::Get<IMailUI>().RefreshMailData(reply->MailData);
  GameEvent::Get<IMailUI>().UpdateMail();
}

void MailDataMgr::FetchMailAttach(uint64_t mailId) {
  Request<net::CSMailGetAttachReq> request;
  request->MailID = mailId;
  m_mailData.Remove(mailId);  // without an answer only the server knows what is left in it
  request.Send<net::CSMailGetAttachRes>(this, [mailId](Result result, const auto&) {
    if (result != Result::NoError) ShowTip(result);
    // The server may have given it to him. The open mail closes, and is asked for anew when he opens it again.
    if (result == Result::MsgTimeOut) GameEvent::Get<IMailUI>().GetReward(mailId);
  });
}

// The reward itself comes in a message of its own.
void MailDataMgr::OnFetchMailAttach(const Ref<net::CSMailGetAttachRes>& reply) {
  KeepMail(reply->MailData);
  GameEvent::Get<IMailUI>().GetReward(reply->MailData->MailID);
  GameEvent::Get<IMailUI>().UpdateMail();
}

void MailDataMgr::FetchAllMailAttach() {
  Request<net::CSMailGetAllAttachReq> request;
  for (const auto& mail : m_mailListData) {
    if (!HasLeft(*mail) || request->MailCount == request->AllMailID.Max()) continue;
    request->AllMailID[request->MailCount++] = mail->MailID;
    m_mailData.Remove(mail->MailID);
  }
  if (request->MailCount == 0) return;
  request.Send<net::CSMailGetAllAttachRes>(this, [this](Result result, const auto& reply) {
    QexUtil::CheckHaveError<net::CSMailGetAllAttachRes>(result, reply);
    if (result == Result::MsgTimeOut) ListAnew();  // the server may have given them to him
  });
}

void MailDataMgr::OnFetchAllMailAttach(const Ref<net::CSMailGetAllAttachRes>& reply) {
  auto rewards = MakeRef<net::CSBootyAwardList>();
  for (int32_t i = 0; i < reply->MailCount; ++i) {
    const net::MailGetAttachEntry& entry = *reply->MailGetAllAttach[i];
    if (entry.Result->Ret != 0) {
      ShowTip(entry.Result->Ret);
      continue;
    }
    KeepMail(entry.MailData);
    AddRewards(*entry.MailData->AttachData, *rewards);
  }
  GameEvent::Get<IMailUI>().GetAllReward();
  GameEvent::Get<IMailUI>().UpdateMail();
  GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards);
}

void MailDataMgr::OnDelRewardedMail() {
  std::erase_if(m_mailListData, [this](const auto& mail) {
    const bool isDone = IsDone(*mail);
    if (isDone) m_deleted.insert(mail->MailID);
    return isDone;
  });
  GameEvent::Get<IMailUI>().RefreshMailList();
  GameEvent::Get<IMailUI>().UpdateMail();
}

// With a mail that expires its red points go.
void MailDataMgr::OnUpdate() {
  const int64_t now = TimeUtil::GetServerSeconds(), before = std::exchange(m_seenAt, now);
  if (now == before) return;
  const bool expires = std::any_of(m_mailListData.begin(), m_mailListData.end(), [&](const auto& mail) {
    return mail->ExpireTime > before && mail->ExpireTime <= now;
  });
  if (expires) GameEvent::Get<IMailUI>().UpdateMail();
}

bool MailDataMgr::IsDone(const net::CSMailListData& mail) {
  return HasExpired(mail) || (mail.ReadTime != 0 && !HasLeft(mail));
}

bool MailDataMgr::HasUnReadOrUnGetMail() const {
  return std::any_of(m_mailListData.begin(), m_mailListData.end(),
                     [](const auto& mail) { return !IsDone(*mail); });
}

bool MailDataMgr::HasUnGetMail() const {
  return std::any_of(m_mailListData.begin(), m_mailListData.end(),
                     [](const auto& mail) { return HasLeft(*mail); });
}

Ref<net::CSMailListData> MailDataMgr::Listed(uint64_t mailId) const {
  const auto found = std::ranges::find(m_mailListData, mailId, [](const auto& mail) { return mail->MailID; });
  return found == m_mailListData.end() ? nullptr : *found;
}

void MailDataMgr::KeepMail(const Ref<net::CSMailData>& detail) {
  m_mailData[detail->MailID] = detail;
  const Ref<net::CSMailListData> mail = Listed(detail->MailID);
  if (!mail) return;
  mail->ReadTime = detail->ReadTime;
  mail->AttachFetched = detail->AttachFetched;
}

void MailDataMgr::SortMails() {
  std::stable_sort(m_mailListData.begin(), m_mailListData.end(),
                   [](const auto& a, const auto& b) { return a->SendTime > b->SendTime; });
}

// The player's mailbox: the list of mails as the server last sent it, and the mails that were opened. Whoever
// shows any of it hears IMailUI.UpdateMail.
#pragma once

#include <unordered_set>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSMailData;
struct CSMailGetAllAttachRes;
struct CSMailGetAttachRes;
struct CSMailListData;
struct CSMailQueryDetailRes;
struct CSMailQueryListRes;
struct CSMailQueryNewNumRes;
}  // namespace net

class MailDataMgr : public DataCenterModule<MailDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  void OnUpdate() override;

  void QueryMailList();  // asks only for mails newer than all that came before
  void QueryMailDetail(uint64_t mailId);
  void FetchMailAttach(uint64_t mailId);
  void FetchAllMailAttach();
  // Whether the mail is read and has nothing left to take, or has expired.
  static bool IsDone(const net::CSMailListData& mail);
  void OnDelRewardedMail();  // forgets the mails that are done

  const List<Ref<net::CSMailListData>>& GetMailList() const { return m_mailListData; }        // newest first
  Ref<net::CSMailData> GetMailData(uint64_t mailId) const { return m_mailData.Get(mailId); }  // none: never opened
  bool CheckSame(uint64_t mailId) const { return Listed(mailId) != nullptr; }                 // it is listed
  bool HasUnReadOrUnGetMail() const;
  bool HasUnGetMail() const;

 private:
  using Result = CSMsgResult;
  void ListAnew();
  void OnNewMail(Result, const Ref<net::CSMailQueryNewNumRes>&) { QueryMailList(); }
  void OnQueryMailList(Result result, const Ref<net::CSMailQueryListRes>& reply);
  uint32_t TakeListed(const Ref<net::CSMailListData>& told);
  void OnQueryMailDetail(Result result, const Ref<net::CSMailQueryDetailRes>& reply);
  void OnFetchMailAttach(const Ref<net::CSMailGetAttachRes>& reply);
  void OnFetchAllMailAttach(const Ref<net::CSMailGetAllAttachRes>& reply);

  Ref<net::CSMailListData> Listed(uint64_t mailId) const;  // null: it isn't
  void KeepMail(const Ref<net::CSMailData>& detail);
  void SortMails();

  uint32_t m_latestMailTime = 0;
  int64_t m_seenAt = 0;  // the server's time in the last frame
  Dict<uint64_t, Ref<net::CSMailData>> m_mailData;
  List<Ref<net::CSMailListData>> m_mailListData;
  std::unordered_set<uint64_t> m_deleted;  // the server lists those of the newest second again
};

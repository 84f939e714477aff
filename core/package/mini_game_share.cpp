/*
 * Keeps what the host app passes in when it shows the game. The inviter's values are merged into
 * what is known, while the raw queries are replaced as a whole.
 */
#include "core/package/mini_game_share.h"

#include "base/format.h"
#include "base/text.h"
#include "core/service/sdk_callback.h"

namespace {
constexpr char kType[] = "inviter_type";
// Take and Query both walk this table, so a text added here is read and written under the same
// name.
constexpr std::pair<const char*, std::string*> kInviterTexts[] = {
    {"inviter_svrid", &MiniGameShareInfo::m_inviter_svrid},
    {"inviter_roleid", &MiniGameShareInfo::m_inviter_roleid},
    {"inviter_chapterId", &MiniGameShareInfo::m_inviter_chapterId},
    {"invite_time", &MiniGameShareInfo::m_invite_time},
    {"inviter_uin", &MiniGameShareInfo::m_inviter_uin}};
}  // namespace

void MiniGameShareInfo::Take(const Dict<std::string, std::string>& query) {
  for (const auto& [name, field] : kInviterTexts) {
    if (const std::string* value = query.Find(name)) *field = *value;
  }
  int32_t type = 0;
  // A type that is absent or no number leaves the earlier one in place.
  if (ParseNumber(query.Get(kType), type)) m_inviter_type = type;
}

Dict<std::string, std::string> MiniGameShareInfo::Query() {
  Dict<std::string, std::string> query;
  for (const auto& [name, field] : kInviterTexts) query[name] = *field;
  query[kType] = NumberText(m_inviter_type);
  return query;
}

void MiniGameHostEvents::OnShowShareResult(const Dict<std::string, std::string>& query) {
  QueryDic = query;
  MiniGameShareInfo::Take(query);
}

void MiniGameHostEvents::OnDyShowResult(const Dict<std::string, std::string>& query) {
  // Stored before the callback, so that whoever it reaches can already read the new query.
  DyShowQuery = query;
  SDKCallback::OnDyShowResultCB();
}

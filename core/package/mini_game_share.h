// What the host app tells a mini game: that it is shown again, and who invited the player. A host's library calls
// these; the values stay until the host says something else.
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/dict.h"

struct MiniGameShareInfo {
  static inline std::string m_inviter_svrid;
  static inline std::string m_inviter_roleid;
  static inline int32_t m_inviter_type = 0;
  static inline std::string m_invite_time;
  static inline std::string m_inviter_chapterId;
  static inline std::string m_inviter_uin;

  // Sets the values by the names that hosts and the account service use. Values that are absent in `query` stay.
  static void Take(const Dict<std::string, std::string>& query);
  static Dict<std::string, std::string> Query();
};

struct MiniGameAuthDefine {
  static inline bool IsFromAd = false;  // the host's login says that an advert has brought the player
};

struct MiniGameHostEvents {
  static inline Event<> OnShow;  // the host shows the game again
  static inline Dict<std::string, std::string> QueryDic;
  static inline Dict<std::string, std::string> DyShowQuery;

  static void OnShowShareResult(const Dict<std::string, std::string>& query);
  static void OnDyShowResult(const Dict<std::string, std::string>& query);
};

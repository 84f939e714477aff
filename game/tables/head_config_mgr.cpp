/*
 * Finds the rows that decorate a role. Four dictionaries answer lookups by id, while searches by
 * another field walk their raw lists and return the first match in table order. A miss in such a
 * search is silent; a miss by id is logged unless the lookup asks for silence.
 */
#include "game/tables/head_config_mgr.h"

#include "config/rows/title.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct HeadConfigMgr::Tables {
  // Packs the key as HeadKey does for callers: head 5 with sex 1 gives 0x500000001, so the rows of
  // one head for both sexes stay apart.
  ResDictionary<uint64_t, HeadConfig> Heads{[](auto& row) { return HeadKey(row.HeadID, row.Sex); }};
  ResDictionary<int32_t, HeadFrameConfig> Frames{&HeadFrameConfig::HeadFrameID};
  ResDictionary<int32_t, ChatFrameConfig> Bubbles{&ChatFrameConfig::ChatFrameID};
  ResDictionary<uint32_t, TitleConfig> Titles{&TitleConfig::TitleID};
};

HeadConfigMgr::HeadConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Defined here because unique_ptr can delete Tables only where the struct is complete.
HeadConfigMgr::~HeadConfigMgr() = default;

Ptr<const HeadConfig> HeadConfigMgr::GetHeadCfg(uint64_t key) { return m_tables->Heads.TryGetValue(key); }
Ptr<const HeadConfig> HeadConfigMgr::GetWornHeadCfg(uint64_t key, uint8_t sex) {
  // Silent, since the fallback may still find a row; only a miss there is logged.
  const Ptr<const HeadConfig> own = m_tables->Heads.TryGetValue(key, true);
  // The shift recovers the head: 0x500000002 gives 5, and the given sex replaces the one in the
  // key.
  return own ? own : GetHeadCfgById(static_cast<int32_t>(key >> 32), sex);
}
Ptr<const HeadConfig> HeadConfigMgr::GetHeadCfg(uint8_t bodyType, uint32_t fashionID) {
  for (Ptr<const HeadConfig> row : DicHeadCfg()) {
    if (row->Sex == bodyType && row->FashionID == fashionID) return row;
  }
  return nullptr;
}
Ptr<const HeadFrameConfig> HeadConfigMgr::GetHeadFrameCfg(int32_t id) {
  // Ids below 1 end before the lookup and so leave no line in the log.
  return id < 1 ? nullptr : m_tables->Frames.TryGetValue(id);
}
Ptr<const ChatFrameConfig> HeadConfigMgr::GetChatFrameCfg(int32_t id) { return m_tables->Bubbles.TryGetValue(id); }
Ptr<const ChatFrameConfig> HeadConfigMgr::GetChatSelfDefaultFrameCfg() {
  for (Ptr<const ChatFrameConfig> row : DicChatFrameCfg()) {
    if (row->ActiveType == 0) return row;
  }
  return nullptr;
}
Ptr<const TitleConfig> HeadConfigMgr::GetTitleFrameCfg(uint32_t id) {
  return id == 0 ? nullptr : m_tables->Titles.TryGetValue(id);
}
Ptr<const TitleConfig> HeadConfigMgr::GetTitleConfigByActiveId(int32_t activeId) {
  for (Ptr<const TitleConfig> row : DicTitleFrameCfg()) {
    // ActiveParam is compared only when ActiveType is 1, so an equal number under another type
    // doesn't match.
    if (row->ActiveType == 1 && row->ActiveParam[0] == activeId) return row;
  }
  return nullptr;
}

const RowList<HeadConfig>& HeadConfigMgr::DicHeadCfg() { return m_tables->Heads.RawList(); }
const RowList<HeadFrameConfig>& HeadConfigMgr::DicHeadFrameCfg() { return m_tables->Frames.RawList(); }
const RowList<ChatFrameConfig>& HeadConfigMgr::DicChatFrameCfg() { return m_tables->Bubbles.RawList(); }
const RowList<TitleConfig>& HeadConfigMgr::DicTitleFrameCfg() { return m_tables->Titles.RawList(); }

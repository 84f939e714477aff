// The tables of what decorates a role: heads, their frames, the bubbles of chat messages, and titles
// (config/rows/title.h). What is missing is logged.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct ChatFrameConfig;
struct HeadConfig;
struct HeadFrameConfig;
struct TitleConfig;
}  // namespace ResDef

class HeadConfigMgr : public Singleton<HeadConfigMgr> {
 public:
  HeadConfigMgr();
  ~HeadConfigMgr();

  // A head may look different on men and women: its key has the head above and the sex below.
  static constexpr uint64_t HeadKey(int32_t head, uint8_t sex) {
    return static_cast<uint64_t>(static_cast<uint32_t>(head)) << 32 | sex;
  }
  Ptr<const ResDef::HeadConfig> GetHeadCfg(uint64_t key);
  Ptr<const ResDef::HeadConfig> GetHeadCfgById(int32_t head, uint8_t sex) {
    return GetHeadCfg(HeadKey(head, sex));
  }
  // The row of the head that a player wears: that of the key, or else the one for the player's sex.
  Ptr<const ResDef::HeadConfig> GetWornHeadCfg(uint64_t key, uint8_t sex);
  // The head that comes with this skin.
  Ptr<const ResDef::HeadConfig> GetHeadCfg(uint8_t bodyType, uint32_t fashionID);
  Ptr<const ResDef::HeadFrameConfig> GetHeadFrameCfg(int32_t id);
  Ptr<const ResDef::ChatFrameConfig> GetChatFrameCfg(int32_t id);
  Ptr<const ResDef::ChatFrameConfig> GetChatSelfDefaultFrameCfg();  // which everybody owns
  Ptr<const ResDef::TitleConfig> GetTitleFrameCfg(uint32_t id);
  // The title that this item unlocks; silent.
  Ptr<const ResDef::TitleConfig> GetTitleConfigByActiveId(int32_t activeId);

  const RowList<ResDef::HeadConfig>& DicHeadCfg();
  const RowList<ResDef::HeadFrameConfig>& DicHeadFrameCfg();
  const RowList<ResDef::ChatFrameConfig>& DicChatFrameCfg();
  const RowList<ResDef::TitleConfig>& DicTitleFrameCfg();

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline HeadConfigMgr& HeadTables() { return HeadConfigMgr::Instance(); }

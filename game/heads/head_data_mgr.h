// What decorates a role: its head, the frame around it, the bubble of its chat messages, and its title. All that
// there are, which ones the player owns, and what he wears.
//
//   HeadDataMgr::Instance().GetCurUseHeadParamByType(HeadUIType::head_BorderPage)
//
// All rows of the tables are there from the login on; the server then tells what the player owns and wears.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct ChatFrameConfig;
struct HeadConfig;
struct HeadFrameConfig;
struct TitleConfig;
}  // namespace ResDef
namespace net {
struct CSChatFrameEntry;
struct CSGetHeadInfoRes;
struct CSHeadFrameEntry;
struct CSPhotoEntry;
struct CSSysHeadEntry;
struct CSTitleDataNotify;
struct CSTitleEntry;
}  // namespace net

// Also the pages of their windows.
enum class HeadUIType : int32_t { None, Head_IconPage, head_BorderPage, Chat_IconPage, Title_IconPage, Max };

// A head, frame, bubble or title: only the row and the entry of its own kind are there.
struct PlayerHeadItemParam : RefCounted {
  PlayerHeadItemParam(HeadUIType type, uint64_t id, bool isCustom = false)
      : m_headImgSelectPageType(type), m_id(id), m_isCustom(isCustom) {}

  bool IsActive() const;     // the player owns it
  bool IsUnlock() const;     // heads alone can be locked
  bool IsCanActive() const;  // the player could get it now
  bool HasItemOfTitle() const;
  bool CanShow() const;  // the player may see it
  int32_t ShowType() const;
  bool CheckRed() const;
  uint32_t ID() const;  // of its row; 0 without one
  uint32_t SortID() const;
  bool OutTime() const;  // owned, but its time is over
  std::string GetLockedTip() const;

  HeadUIType m_headImgSelectPageType;
  uint64_t m_id;  // of a head its key (HeadConfigMgr::HeadKey), of a photo its number
  bool m_isCustom;
  Ptr<const ResDef::HeadConfig> m_headConfig;
  Ptr<const ResDef::HeadFrameConfig> m_headFrameConfig;
  Ptr<const ResDef::ChatFrameConfig> m_chatFrameConfig;
  Ptr<const ResDef::TitleConfig> m_titleConfig;
  Ref<net::CSSysHeadEntry> m_headEntry;
  Ref<net::CSHeadFrameEntry> m_headFrameEntry;
  Ref<net::CSChatFrameEntry> m_chatFrameEntry;
  Ref<net::CSTitleEntry> m_titleEntry;
  Ref<net::CSPhotoEntry> m_photoEntry;
};

class HeadDataMgr : public BaseLogicSys<HeadDataMgr> {
 public:
  using Item = Ref<PlayerHeadItemParam>;
  using Items = List<Item>;

  bool OnInit() override;
  void OnRoleLogout() override;
  void OnLoginData();          // also after a lost connection has come back
  void RefreshHeadIconList();  // after a change of sex

  // What the server tells. The second one is that of mini games, which have photos.
  void UpdatePlayerHeadInfo(const Ref<net::CSGetHeadInfoRes>& reply);
  void UpdataPlayerHeadInfo(const Ref<net::CSGetHeadInfoRes>& reply);
  void UpdataPlayerTitleInfo(const Ref<net::CSTitleDataNotify>& notify);

  // --- Lists. Heads are those of the player's sex; the shown ones are those that their page lists.
  const Items& GetPlayerIconList() const { return m_headIconList; }
  const Items& GetShowPlayerIconList();
  const Items& GetShowPlayerIconFrameList() const { return m_showHeadIconFrames; }
  const Items& GetShowPlayerIChatFrameList() const { return m_showHeadChatFrames; }
  Items ListHeadFrame() const;
  const Items& ListChatFrame() const { return m_listChatFrame; }
  const Items& ListTitleFrame() const { return m_listTitleFrame; }
  void SortList(Items& list) const;             // what the player wears first, then what he owns, then what is new
  Items FilterList(const Items& titles) const;  // the titles that the player may see

  // --- Single ones. `id` of a head: without the sex, which is the player's.
  bool CanActiveItem(HeadUIType type, uint32_t id) const;
  bool IsActiveItem(HeadUIType type, uint32_t id) const;
  Item GetHeadItemParam(int32_t headID, uint8_t sex) const;
  Item GetCurUseHeadParamByType(HeadUIType type) const;  // none until the server tells it
  bool IsCurUseHeadIcon(const PlayerHeadItemParam& param) const;

  // --- Red points
  bool HaveCanActiveIcon() const;
  bool HaveCanActiveFrame() const;
  bool HaveCanActiveChatIcon() const;
  bool HaveCanActiveTitleIcon() const;
  bool CheckRoleHeadRedPoint() const;

  uint32_t GetWearTitleID = 0;           // 0: none
  bool IsStyleBtnRedViewedOnce = false;  // since the login; then the button shows no dot any more
  bool IsBlockCustomHead = true;         // players' photos aren't among the heads

  static constexpr uint64_t WXFakeCustomHeadId = 999999;  // who may have a photo, and has none yet

 private:
  void TakeHeads(const Ref<net::CSGetHeadInfoRes>& reply);
  void TakeFrames(const net::CSGetHeadInfoRes& reply);
  void TakePhotos(const net::CSGetHeadInfoRes& reply);
  void AddMissing();
  Item Find(HeadUIType type, uint32_t id) const;

  Dict<uint64_t, Item> m_DicPlayerHeadIcons;
  Dict<uint32_t, Item> m_DicPlayerHeadFrames;
  Dict<uint32_t, Item> m_DicPlayerChatFrames;
  Dict<uint32_t, Item> m_DicPlayerTitleFrames;
  Dict<uint64_t, Item> m_DicPlayerCustomHeadIcons;
  Items m_headIconList;
  Items m_showHeadIconList;
  Items m_showHeadIconFrames;
  Items m_showHeadChatFrames;
  Items m_listChatFrame;
  Items m_listTitleFrame;
  Ref<net::CSGetHeadInfoRes> m_headInfoRes;  // what is worn
};

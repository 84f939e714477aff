// The head of a player, wherever one is shown: his picture in its frame, his sex, his level if wanted.
//
//   m_head = CreateWidget<PlayerHeadItem>(m_itemHead);          m_itemHead = PlayerHeadItem in the layout
//   m_head->SetValue(player->BaseShowData, true);
//   m_head->BinkAction(Delegate<void()>::Of<&RankRow::ShowCard>(this));
//
// A player without a picture, or with a photo, gets the common picture of a woman or a man.
#pragma once

#include "ui/player_head/player_head_ui.h"
#include "ui/window/ui_window_widget.h"

class PlayerData;
struct ChatBaseData;
struct OtherPlayerData;
struct PlayerHeadItemParam;
namespace net {
struct CSRoleBaseShowData;
}
namespace ResDef {
struct HeadConfig;
struct HeadFrameConfig;
}  // namespace ResDef

struct PlayerHeadItem : Bound<PlayerHeadItem, PlayerHeadItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;

  // --- Whose head it is. The level is hidden until somebody wants it.

  void SetValue(const Ref<net::CSRoleBaseShowData>& role, bool showLevel = false);
  // For friend windows: of a contact they know no more than his pictures and his level.
  void SetContact(const Ref<net::CSRoleBaseShowData>& role, bool showLevel);
  void SetValue(const PlayerData& player);
  void SetValue(const OtherPlayerData& player);
  void SetValue(const ChatBaseData& player);
  void SetSelfValue();  // nothing without a login

  // --- A picture or frame that the player can choose; none changes nothing

  void SetHeadImg(const Ref<PlayerHeadItemParam>& head);
  void SetFrame(const Ref<PlayerHeadItemParam>& frame);
  void SetFrame(int32_t frameId);

  // --- Its parts

  void SetIconActive(bool isActive) { m_imgIcon->SetActive(isActive); }
  void SetIconGray(bool isGray) { m_imgIcon->SetGray(isGray); }
  void SetIconScale(float scale);
  void SetIconLocalPos(Vec3 position) { m_imgIcon->GetNode()->SetPosition(position); }
  void SetScale(float scale) { m_go->Scale = {scale, scale, scale}; }
  void ActiveSex(bool isActive);
  void SetSex(int32_t bodyType);
  void SetRedPoint(bool isShown) { m_goRedPoint->SetActive(isShown); }
  void ActiveLevel(bool isActive);
  // The like button of the window that tells how a battle ended, for the player who is shown here.
  void SetGiveLikeActive(bool isActive);

  void SetIconBtnCanClick(bool canClick) { m_isCanClick = canClick; }
  void BinkAction(Delegate<void()> action) { m_clickAction = std::move(action); }
  void OnClickClickIconBtn();

  uint64_t RoleID() const { return m_roleID; }
  uint32_t WorldID() const { return m_worldID; }
  uint32_t Uin() const { return m_uin; }
  const std::string& RoleName() const { return m_roleName; }

 private:
  void SetHead(uint64_t key, int32_t bodyType);
  void ShowHead(Ptr<const ResDef::HeadConfig> head);
  void ShowFrame(Ptr<const ResDef::HeadFrameConfig> frame, int64_t id);
  void RefreshFestivalIcon();

  Ptr<const ResDef::HeadFrameConfig> m_headFrameConfig;
  bool m_isDefaultFrame = true;
  uint64_t m_roleID = 0;
  uint32_t m_worldID = 0;
  uint32_t m_uin = 0;
  std::string m_roleName;
  uint32_t m_roleLevel = 0;
  Ref<net::CSRoleBaseShowData> m_roleBaseShowData;  // whom the like button likes
  bool m_isCanClick = true;
  Delegate<void()> m_clickAction;
};

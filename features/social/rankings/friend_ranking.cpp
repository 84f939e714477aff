// The ranking of friends in the host app. The game may not know who they are: the host draws the list into a
// picture.
#include "base/format.h"
#include "core/package/mini_game_lib.h"
#include "features/social/rankings/rankings_ui.h"
#include "features/social/rankings/windows.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/game_event.h"
#include "game/share/game_club_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

namespace {
// The picture into which the host draws.
struct HostPicture : Picture {
  explicit HostPicture(Vec2 size)
      : Pixels(Texture::Kind::Colors, static_cast<int32_t>(size.x), static_cast<int32_t>(size.y)) {
    Name = "friends";
    Spot = {&Pixels, {0, 0}, {1, 1}};
    Size = size;
  }
  Texture Pixels;
};

using ThenCode = Delegate<void(int32_t)>;
}  // namespace

struct WXPlayerRankUI : Bound<WXPlayerRankUI, WXPlayerRankUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnDestroy() override {
    MiniGameLib::Host().HideOpenData();
    GameEvent::Get<IPlayerRankUI>().CloseWXPlayerRankUI();
  }

  void Init(int32_t rankId) {
    m_currRankType = rankId;
    m_textScoreValue->SetText(G::R(20200004));
    MiniGameLib::Host().GetFriendCloudAuth(ThenCode::Of<&WXPlayerRankUI::OnAuth>(this));
  }

  void OnClickRepeatAuthBtn() {
    if (!GameClubDataMgr::CheckPrivacyVersion()) return AskAgain();
    MiniGameLib::Host().GetPrivacySetting(ThenCode::Of<&WXPlayerRankUI::OnPrivacy>(this));
  }

 private:
  void AskAgain() { MiniGameLib::Host().GetFriendCloudAuthGuid(ThenCode::Of<&WXPlayerRankUI::OnAuth>(this)); }
  void OnPrivacy(int32_t code) {
    constexpr int32_t kNotNeeded = 0, kNeeded = 1;
    if (code == kNotNeeded) AskAgain();
    if (code != kNeeded) return;
    MiniGameLib::Host().RequirePrivacyAuthorize(Delegate<void(bool)>::Of<&WXPlayerRankUI::OnAgreed>(this));
  }
  void OnAgreed(bool hasAgreed) {
    if (hasAgreed) AskAgain();
  }
  // `code` 0: the player lets the game use the list; above: not yet; below: there is nothing to show.
  void OnAuth(int32_t code) {
    m_imgWXRank->SetActive(code == 0);
    m_goAuthTip->SetActive(code > 0);
    m_btnRepeatAuth->SetActive(code > 0);
    if (code == 0) ShowHostPicture();
  }
  void ShowHostPicture();

  int32_t m_currRankType = 0;
  Ref<HostPicture> m_picture;
};

// Tells the host which part of the window its picture is, from the upper left corner on.
void WXPlayerRankUI::ShowHostPicture() {
  const Node& place = *m_imgWXRank->GetNode();
  if (!m_picture) m_picture = MakeRef<HostPicture>(place.Size());
  m_imgWXRank->Shows = PictureName(m_picture);
  Vec3 window[4], part[4];  // from the lower left corner on, clockwise
  m_go->WorldCorners(window);
  place.WorldCorners(part);
  const float width = window[2].x - window[0].x, height = window[2].y - window[0].y;
  MiniGameLib::Host().ShowOpenData(m_picture->Pixels, {.Left = (part[0].x - window[0].x) / width,
                                                       .Right = (part[2].x - window[0].x) / width,
                                                       .Top = (window[2].y - part[2].y) / height,
                                                       .Bottom = (window[2].y - part[0].y) / height});
  MiniGameLib::Host().PostMessage(Format("{0}", m_currRankType));
}

void ShowFriendRanking(int32_t rankId) {
  UISys::Mgr().ShowWindowAsync<WXPlayerRankUI>([rankId](auto window) { window->Init(rankId); });
}
void AddFriendRanking() { RegisterWindows<WXPlayerRankUI>(); }

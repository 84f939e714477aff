#include "features/social/friends/friend_windows.h"

#include "features/social/friends/friend_pages.h"
#include "features/social/friends/friend_ui.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/IFriendUI.h"
#include "game/friends/friend_mgr.h"
#include "game/red_point/red_points.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/window_classes.h"

struct FriendUI : Bound<FriendUI, FriendUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_switchPageMgr = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfActivityNode, this);
    BindPage<FriendListPage>(FriendUITabType::Friend, 20160001);
    BindPage<FriendApplyPage>(FriendUITabType::Apply, 20160002);
    BindPage<FriendAddPage>(FriendUITabType::Add, 20160003);
    BindPage<FriendBlackPage>(FriendUITabType::Black, 20160004);
    m_switchPageMgr->CreatTab<SwitchTabItem>(0, m_itemTab, false, false);
  }
  void RegisterEvent() override {
    AddUIEvent<&FriendUI::RefreshRed>(IFriendUI_Event::UpdateFriendData);
    AddUIEvent<&FriendUI::RefreshRed>(IChatUI_Event::OnPrivateChatUpdate);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    m_switchPageMgr->SwichPage(0);
    RefreshRed();
    UIButton::PlaySound(kOpenSound);
  }

 private:
  template <class T>
  void BindPage(FriendUITabType tab, int32_t nameId) {
    m_switchPageMgr->BindChildPage<T>(static_cast<int32_t>(tab), nameId);
  }
  void RefreshRed() {
    const FriendMgr& friends = FriendMgr::Instance();
    m_switchPageMgr->SetTabRedNode(static_cast<int32_t>(FriendUITabType::Apply), friends.CheckApplyRedNote());
    m_switchPageMgr->SetTabRedNode(static_cast<int32_t>(FriendUITabType::Friend), friends.CheckFriendRedNode());
  }

  Ref<SwitchPageMgr> m_switchPageMgr;
};

void FriendUIController::RegUIMessage() {
  GameEvent::AddListener<&FriendUIController::ShowFriendUI>(IFriendUI_Event::ShowFriendUI, this);
}

void FriendUIController::ShowFriendUI(FriendUITabType) { UISys::Mgr().ShowWindowAsync<FriendUI>(); }

void InGame_friends() {
  RegisterWindows<FriendUI, FriendTiLiPage, FriendDeleteUI>();
  AddController<FriendUIController>();
  AddMainButton(ResDef::FuncType::FUNC_TYPE_FRIEND, {MainButtonPlace::TopRight, 60},
                {.Click = [] { GameEvent::Get<IFriendUI>().ShowFriendUI(FriendUITabType::Friend); }});
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_FRIEND,
      [] {
        return FriendMgr::Instance().CheckAllRedNote(false) || ChatSys::Instance().UnAllPrivateReadCount() > 0;
      },
      IFriendUI_Event::UpdateHomeRedNote, IChatUI_Event::OnPrivateChatUpdate);
}

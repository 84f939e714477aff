#include "features/challenges/mini_game/ui_manager.h"

#include "client/mini_games/mini_game_play.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"

namespace MiniGame_10 {

void PlayClick() { VqMiniGamePlay::Host().PlayAudioEffect("MiniGame_10/AudioClip/click"); }

void UIBase::BindMemberProperty() {
  for (Button* button : m_go->GetAll<Button>()) button->OnClick.Add(Delegate<void()>::Plain<&PlayClick>());
}

void SlideIn(Handle<Node> tip) {
  constexpr float kLow = -100, kRise = 0.5f, kRead = 1, kFall = 0.1f;
  tip->SetActive(true);
  Tween::Cancel(tip.Get());
  Tween::MoveLocalY(tip.Get(), 0, kRise).Start();
  Tween::MoveLocalY(tip.Get(), kLow, kFall)
      .Delay(kRise + kRead)
      .Done(Delegate<void()>::Fn(tip.Get(), [tip] { tip->SetActive(false); }))
      .Start();
}

UIWindowBase& UIManager::Root() { return *VqMiniGamePlay::Host().GetUIRoot(); }

void UIManager::Push(Handle<UIBase> ui) {
  if (!ui || ui->Visible()) return;
  if (!uiStack.empty()) uiStack.back()->Show(false);
  uiStack.push_back(ui);
  ui->Show(true);
}

void UIManager::Back() {
  if (uiStack.empty()) return;
  uiStack.back()->Show(false);
  uiStack.pop_back();
  if (!uiStack.empty()) uiStack.back()->Show(true);
}

void UIManager::HideAllUI() {
  for (const Handle<UIBase>& ui : uiStack) ui->Show(false);
  uiStack.clear();
}

void UIManager::OnDestroy() {
  uiStack.clear();
  for (const auto& [name, ui] : uiInstances) {
    if (ui) ui->Destroy();
  }
  uiInstances.Clear();
}

}  // namespace MiniGame_10

/*
 * Shows a garden window with a moving snail and a button for water. A click asks through the
 * common confirmation window, and the answer with index 1 runs Water, which only plays a motion:
 * no gold is taken.
 */
#include "client/main/test_scene.h"

#include "client/event/ICommUI.h"
#include "client/main/test_scene_ui.h"
#include "engine/motion/tween.h"
#include "ui/confirm/button_tip_title_confirm_ui_param.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct TestSceneUI : Bound<TestSceneUI, TestSceneUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsCanClear() override { return false; }
  void OnCreate() override {
    Tween::MoveLocalX(m_goSnail.Get(), 250, 4).PingPong().Start();
    CreateUIEffect(CommonEffectID::EffectRedPoint, m_tfNews);
  }
  void OnClickWaterBtn() {
    auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
    question->m_content = "A can of water costs <img=gold> 20 gold.\nThe plants grow faster with it.";
    question->m_showOnceTag = "TestSceneWater";
    // Index 1 means the same button in the icon, the price and the click action below. The price
    // of 20 also stands in the text above, so change both.
    question->m_arrBtnCostIcon[1] = "gold";
    question->m_arrBtnTip[1] = "20";
    // The delegate is bound to this window and calls it when the question is answered, which is
    // later than this method.
    question->SetClickAction(1, Delegate<void()>::Of<&TestSceneUI::Water>(this));
    GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
  }
  void Water() { Tween::Scale(m_goSnail.Get(), {1.5f, 1.5f, 1}, 0.4f).Curve(Ease::OutBack).PingPong(1).Start(); }
};
}  // namespace

void ShowTestScene() { UISys::Mgr().ShowNoTweenWindow<TestSceneUI>(); }
void RegisterTestSceneWindows() { RegisterWindows<TestSceneUI>(); }

// The window of the tutorial. It shows the step of a guide, or, for a guide that runs by itself, only the hand.
#pragma once

#include "config/rows/guide.h"
#include "engine/scene/vectors.h"
#include "features/main/guide/guide_ui.h"
#include "ui/window/ui_window.h"

struct ForceGuideUI : Bound<ForceGuideUI, ForceGuideUIView, UIWindow> {
  using Step = Ptr<const ResDef::ForceGuideSequenceCfg>;

  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  // A step keeps taps from everything else; a guide that only points or makes room, and the hand alone, don't.
  ModalType GetModalType() override {
    return m_curCfg && !IsWeak() && IsSeen() ? ModalType::TransparentType : ModalType::NoneType;
  }
  bool IsFixedUI() override { return true; }
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  void Init(Step step);
  void InitCtrlByOther();
  // `beside`: where the hand has room, from its target. It points at the target from there, wherever that goes.
  void JustGuideClick(Node& target, Vec3 beside = {});
  // A hand that moves already goes the new way from its next turn on, unless `chgImmediately`.
  void JustGuideMoveArrow(Vec3 startPos, Vec3 endPos, bool chgImmediately);
  void HideArrow();
  void CheckReStartShowArrow();

  void OnClickNextSeqBtn();
  void OnClickSkipBtn();

 private:
  // --- the step, ten times a second
  bool IsWeak() const;
  void MakeRoom();
  bool IsCutOff();
  bool WantsTouch() const;
  bool IsSeen();
  void ShowAll(bool isOn);
  void StarForceGuide();
  bool BeginStep();
  bool ShowMask();
  bool ShowCustomTarget();
  bool ShowTarget(Node* target, float width, float height);  // false when it isn't there
  Node* FindTarget();
  void ShowCircle();
  void DoNextGuideSequence();
  void EndStep();
  void ForgetTarget();
  void WaitForTapOn(Node* target);  // none: it waits for no tap any more

  // --- the hole
  void OpenHoleAt(Node& target, float width, float height);
  void CreateMask(Vec2 place, float width, float height, bool tween);
  void DrawHole(float width, float height);

  // --- the hand
  void StartShowArrow();
  void ShowArrowAt(Vec3 place);
  void SetArrowClickDown();
  void SetArrowMove();
  void SetArrowClickUp();
  void MoveAgain();
  void StopHand();

  Step m_curCfg;
  bool m_bInit = false;    // the step has found the node that it needs
  Handle<Node> m_target;   // the node that the step names
  Handle<Button> m_waits;  // the button whose tap the step waits for
  Handle<UIEffectGo> m_effectGuideCircle;
  Handle<GameTimer> m_delayCheckTargetTimer, m_createWeakgridTimer;
  Vec3 m_startPos, m_endPos;  // the way of the hand
  Handle<Node> m_pointsAt;    // what the hand stays at until it moves on
  Vec3 m_beside;
  bool m_isMove = false, m_isArrowMoving = false;

  bool m_tweenMask = false;  // the hole closes in on its size
  Vec2 m_targetPos;
  struct Closing {
    float now = 0, wanted = 0, speed = 0;
    void Step(float seconds);
  };
  Closing m_width, m_height;
};

Vec3 MiddleOf(const Node& node);  // where a hand points, wherever the node's own place is

void RegisterGuideWindows();

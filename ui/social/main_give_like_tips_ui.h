// Short texts after a like. Each goes away by itself, and the window with the last of them.
#pragma once

#include "ui/social/social_ui.h"
#include "ui/window/tip_layer.h"

struct MainGiveLikeTipsUI : Bound<MainGiveLikeTipsUI, MainGiveLikeTipsUIView, UIWindow> {
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  void BindMemberProperty() override;
  void OnUpdate() override { StayAbove(*this); }  // the day's first likes bring rewards

  // The player has liked `roleName`, who has `likeCount` likes now.
  void Init(std::string_view likeCount, std::string_view roleName);
  void InitTips(std::string_view content);
  // How many likes the player has; `formatText` says it in words of the caller's.
  void InitPersonSettingTips(std::string_view likeCount);
  void InitPersonSettingTips(std::string_view formatText, std::string_view likeCount);
  // `roleName` has liked the player.
  void Init(std::string_view roleName);
  void SetTipsNodeY(float y);

 private:
  struct Tip {
    Handle<Node> Shown;
    Handle<GameTimer> Hides;
  };
  void ShowTip(Handle<Node> tip, Handle<Text> text, const std::string& content);
  void HideTip(Handle<Node> tip);

  std::vector<Tip> m_tips;  // those on the screen now
};

void InGame_social();

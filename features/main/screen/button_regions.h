// The places of the fight page where the buttons of the features stand (ui/main_button).
#pragma once

#include "ui/main_button/main_buttons.h"

struct FuncOpenTypeList;

struct MainButtonRegion : UIWindowWidget {
  void RegisterEvent() override;
  // The buttons become copies of the template, below `parent`.
  void Init(MainButtonPlace place, Handle<Node> buttonTemplate, Handle<Node> parent);

 private:
  struct Button {
    int32_t Order;
    Handle<MainLevelPageBtnBase> Made;
  };
  // Makes the buttons whose function is open by now. Once made, a button stays, and hides itself when it should.
  void MakeButtons();
  void CheckAll();
  void OnFuncOpen(Ref<FuncOpenTypeList> opened);

  MainButtonPlace m_place{};
  Handle<Node> m_template, m_parent;
  std::vector<Button> m_buttons;  // in the order in which they are seen
};

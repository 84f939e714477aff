// A tab button. Layouts of their own may leave out any of its parts.
#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/window/ui_event_item.h"

class SwitchTabItem : public UIEventItem<SwitchTabItem> {
 public:
  void BindMemberProperty() override;

  virtual void SetRedNote(bool show);
  virtual void SetState(bool select);
  virtual void SetGray(bool isGray);

  bool IsSelect() const { return m_isSelect; }
  // With `isChageSize` its texts become as wide as the name, except where texts are in English.
  void UpdateTabName(std::string_view tabName, bool isChageSize);
  void SetTabIcon(std::string_view selectIcon, std::string_view noSelectIcon);
  // Empty names change nothing.
  void SetTabBg(std::string_view selectBg, std::string_view noSelectBg);
  void SetTabTxtColor(Color selectColor, Color noSelectColor);
  void SetFenGeLineShow(bool show);

 protected:
  // How the tab looks: one side for when it is selected, one for when another tab is.
  struct Side {
    Handle<Node> Root;
    Handle<Text> Name;
    Handle<Image> Icon;
    Handle<Image> Back;
  };
  Side m_select;
  Side m_noSelect;
  Handle<Text> m_graySelectText;
  Handle<Node> m_FenGeLine;
  Handle<Node> m_goRedNote;
  Handle<Node> m_tfEff;
  bool m_isSelect = false;
};

// Layout texts (.ui files): one file holds the windows, widgets and assets of a feature as trees of nodes. The
// game builds nodes from them, the generator writes the typed fields of their classes.
//
//   # a comment; two blanks of indent are one level
//   window MailUI                  img=win_full
//     m_btnBack                    @bl 20,30 90x90 img=btn_back
//     Title                        @t 0,-20 *-40x60 "Mail" size=32
//     m_itemReward = RewardItem
//
// A line is: name[-] [= Widget] [@anchor x,y WxH] ["text"] [on|off] {key=value} {+Component {key=value}}
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/error.h"
#include "engine/scene/rect.h"

struct LayoutSetting {
  std::string Key;
  std::string Value;
};

struct LayoutComponent {
  std::string Name;
  std::vector<LayoutSetting> Settings;
};

struct LayoutNode {
  int32_t Line = 0;
  std::string Name;
  std::string Widget;         // the view of which this node is a copy
  std::optional<Rect> Place;  // none: it fills its parent, or keeps what the widget says
  std::optional<std::string> Text;
  std::optional<bool> Active;
  bool Unhandled = false;               // "m_btnBuy-": no generated handler
  std::vector<LayoutSetting> Settings;  // of the node and its own component
  std::vector<LayoutComponent> Components;
  std::vector<LayoutNode> Children;
};

enum class LayoutKind { Window, Widget, Asset };

struct LayoutView {
  LayoutKind Kind = LayoutKind::Widget;
  std::string Base;  // the view that this one copies and changes
  LayoutNode Root;   // named after the view
};

// The path by which the game finds the view: "UI/MailUI", or an asset's own path.
std::string AssetPath(const LayoutView& view);

// `file` names the text in errors: "features/social/mail/mail.ui:12: ...".
std::vector<LayoutView> ParseLayouts(std::string_view file, std::string_view text);

// An error in a layout text, such as "features/social/mail/mail.ui:12: no anchor: x".
struct LayoutError : GameError {
  LayoutError(std::string_view file, int32_t line, std::string_view problem);
  int32_t Line;
  std::string Problem;
};

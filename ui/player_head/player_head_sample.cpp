// Heads in their frames, and the figures that belong to them.
#include "game/net/proto_util.h"
#include "program/window_samples.h"
#include "proto/role.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/player_head/player_head_item.h"
#include "ui/popup/common_rule_ui.h"

namespace {
template <class T>
Handle<T> Place(CommonRuleUI& window, int32_t column, float y) {
  Handle<T> widget = window.CreateWidgetByType<T>();
  Rect& rect = *widget->m_go->GetRect();
  rect.AnchorMin = rect.AnchorMax = {0.5f, 0.5f};
  // Columns are 140 apart and centred for four: 0 to 3 stand at -210, -70, 70 and 210.
  rect.Anchored = {static_cast<float>(column) * 140 - 210, y};
  return widget;
}

void ShowHeads(CommonRuleUI& window) {
  window.InitContent("头像", std::string(18, '\n'));
  constexpr uint16_t kHeads[] = {1, 1002, 1003, 1004};
  auto role = ProtoUtil::New<net::CSRoleBaseShowData>();
  for (uint8_t sex : {1, 2}) {
    float top = sex == 1 ? 270 : -60;
    for (int32_t i = 0; i < 4; ++i) {
      // One record is refilled for all the heads. Each SetValue draws at once, so later changes
      // don't alter the pictures already shown.
      role->Sex = role->HeadSex = sex;
      role->Head = kHeads[i];
      role->HeadFrame = 8001 + i;
      // The levels are 1, 34, 67 and 100, and only the odd columns show theirs, so 34 and 100 are
      // seen.
      role->Level = static_cast<uint32_t>(i * 33 + 1);
      Place<PlayerHeadItem>(window, i, top)->SetValue(role, i % 2 == 1);
    }
    // The figures stand 155 below the heads of their sex, in columns 1 to 3; column 0 stays empty.
    for (uint32_t cloth : {1, 2, 3}) {
      auto figure = Place<UIActorWidget>(window, static_cast<int32_t>(cloth), top - 155);
      figure->m_go->Scale = {0.7f, 0.7f, 1};
      figure->UpdatePlayerModel(static_cast<ResDef::RoleBodyType>(sex), cloth, cloth == 3 ? 22 : 21);
    }
  }
}

const WindowSample kHeads("CommonRuleUI/heads", [](SamplePlayer& player) {
  return player.Show<CommonRuleUI>([](auto& window) { ShowHeads(window); });
});
}  // namespace

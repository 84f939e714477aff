#include "config/rows/param.h"
#include "config/rows/realm.h"
#include "core/service/upcalls.h"
#include "engine/ui/canvas.h"
#include "features/role/realm/practice_pages.h"
#include "game/player/current_player.h"
#include "game/tables/jing_jie_config_mgr.h"
#include "game/text/param_config_mgr.h"

void ShowRealmFigure(UIActorWidget& figure, FuncIdDef man, FuncIdDef woman, std::string_view clip) {
  if (!CurPlayer()) return;
  const bool isMan =
      static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType) == ResDef::RoleBodyType::ROLE_BODY_MALE;
  figure.UpdateModel(static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(isMan ? man : woman)));
  figure.PlayAnimation(clip, true);
}

void JingJieBreakSuccessUI::Init() {
  constexpr int32_t kSound = 259;
  const JingJieState& now = JingJieSysData().JingJieData;
  m_oldLv = now.IsAtBreakthrough() ? now.Level : now.Level - 1;  // the new level may have been told already
  ShowRealmFigure(*CreateWidgetByType<UIActorWidget>(m_goModel), FuncIdDef::JingJieNanBreakModelID,
                  FuncIdDef::JingJieNvBreakModelID, Format("idle{0}", std::clamp<int32_t>(now.StateId, 1, 5)));
  Upcall<IUiUpcalls>().PlaySound(kSound);
  const float alone = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::JingJieBreakAnimTime);
  m_shownAt += alone;
  EndTimer(m_timer);
  m_timer = After<&JingJieBreakSuccessUI::ShowChange>("JingJieBreakSuccessAnim", alone);
}

void JingJieBreakSuccessUI::ShowChange() {
  constexpr uint32_t kTitle = 185, kBehind = 186, kOver = 187;
  m_goTopCanvas->Get<CanvasGroup>()->Alpha = 1;
  CreateUIEffect(kTitle, m_tfEffTitle);
  CreateUIEffect(kBehind, m_tfEffLvDown);
  CreateUIEffect(kOver, m_tfEffLvUp);
  auto stateOf = [](uint32_t level) {
    auto row = JingJieTables().GetExpConfigByLevel(level);
    return row ? BeforeAfter::State{row->Name, row->Attr} : BeforeAfter::State{};
  };
  CreateWidget<BeforeAfter>(m_itemChange)->Reveal(stateOf(m_oldLv), stateOf(m_oldLv + 1));
}

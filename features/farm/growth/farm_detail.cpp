#include "base/format.h"
#include "base/number.h"
#include "config/rows/effect.h"
#include "config/rows/function.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "core/service/upcalls.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/farm_notify.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/social/comm_give_like_show_widget.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/window/ui_sys.h"

namespace {
Ptr<const ResDef::HomeLevelConfig> LevelRow() { return HomeTables().GetHomeLevelConfig(HomeData().FarmLevel); }

Ptr<const ResDef::HomeDecorationConfig> InUse(HomeDecorationTypeDefine type) {
  const List<int32_t>& ids = HomeData().GetTypeUsingDecorationIDList(ToInt(type));
  return ids.empty() ? nullptr : HomeTables().GetDecorationConfig(ids.front());
}
}  // namespace

// --- the farm as a whole

void HomeFarmDetailUI::BindMemberProperty() { m_likes = CreateWidget<CommGiveLikeShowWidget>(m_itemLike); }
void HomeFarmDetailUI::RegisterEvent() {
  AddUIEvent<&HomeFarmDetailUI::Refresh>(IHomeUI_Event::OnHomeFarmDataChange);
}

void HomeFarmDetailUI::Refresh() {
  constexpr int32_t kLevel = 21007055, kLastLevel = 21007056, kExp = 21007057, kLands = 21007058,
                    kProsperity = 21007067;
  ShowScene();
  m_textHomeLevel->SetText(G::R(kLevel, HomeData().FarmLevel));
  if (const auto level = LevelRow()) {
    const bool isLast = level->NeedExp == 0;
    m_sliderExp->SetValue(isLast ? 1
                                 : static_cast<float>(HomeData().FarmExp) / static_cast<float>(level->NeedExp));
    m_textSlider->SetText(isLast ? G::R(kLastLevel) : G::R(kExp, HomeData().FarmExp, level->NeedExp));
    m_textDesc->SetText(level->Desc);
  }
  m_textBoomDegree->SetText(G::R(kProsperity, HomeData().ProsperousVal));
  m_textUnlockLandCnt->SetText(G::R(kLands, HomeData().GetAllUnlockPlantLandList()));
  m_tfBoomDegreeRed->SetActive(HomeData().CheckHasCanActiveBoomDegreeLevel());
  m_likes->Init(static_cast<uint32_t>(HomeData().RecvLikesCnt), Delegate<void()>::Fn(this, [] {
                  constexpr int32_t kLikes = 21104005;
                  UISys::Mgr().ShowNoTweenWindow<MainGiveLikeTipsUI>([](auto window) {
                    window->InitPersonSettingTips(G::R(kLikes), NumberText(HomeData().RecvLikesCnt));
                  });
                }));
}

// Shows the scenery, the house and other decorations that the player has chosen for his farm.
void HomeFarmDetailUI::ShowScene() {
  if (const auto scenery = InUse(HomeDecorationTypeDefine::ThemeBg)) {
    UISpriteHelper::SetSprite(m_imgBg, scenery->ImageRes, true);
  }
  const auto house = InUse(HomeDecorationTypeDefine::House);
  const float scale = house && house->Scale > 0 ? house->Scale : 1;
  m_tfHouse->Scale = {scale, scale, 1};
  const bool isPicture = house && house->ModelPath.empty();
  m_imgHouse->SetActive(isPicture);
  if (isPicture) UISpriteHelper::SetSprite(m_imgHouse, house->ImageRes, true);
  if (!house || isPicture || (m_house && m_house->ComparePathStr(house->ModelPath))) return;
  if (m_house) m_house->Destroy();
  m_house = CreateWidgetByResPath<UISpineWidget>(house->ModelPath, m_tfModel);
  if (m_house) m_house->SetPathStr(house->ModelPath);
}

void HomeFarmDetailUI::OnClickBoomDegreeBtn() { GameEvent::Get<IHomeUI>().ShowHomeBoomDegreeUI(); }
void HomeFarmDetailUI::OnClickPrivilegeBtn() { GameEvent::Get<IHomeUI>().ShowHomePrivilegeUI(); }

void HomeFarmLevelUpUI::OnCreate() {
  constexpr int32_t kSound = 243, kProsperity = 21007059;
  constexpr uint32_t kMid = 532, kHigh = 533, kLow = 534, kTitle = 10;
  GoOnByAnyTap(Delegate<void()>::Of<&HomeFarmLevelUpUI::OnClickCloseBtn>(this));
  Upcall<IUiUpcalls>().PlaySound(kSound);
  m_textLevel->SetText(G::R(21007055, HomeData().FarmLevel));
  if (const auto level = LevelRow()) {
    m_textBoomDegree->SetText(G::R(kProsperity, level->ProsperousVal));
    m_textDesc->SetText(level->UpLevelDesc);
  }
  CreateUIEffect(kMid, m_tfTitleEffMid);
  CreateUIEffect(kHigh, m_tfTitleEffHight);
  CreateUIEffect(kLow, m_tfTitleEffLow);
  const Handle<UISpineWidget> title = CreateUISpine(*this, kTitle, m_tfTitleSpine);
  if (!title) return;
  title->SetSpineAnimation("in", false);
  title->SetSpineAnimationDelay("idle", true, false, title->GetSpineAnimationDuration("in"));
}

// --- privileges, and the farm before it opens

void HomePrivilegeUI::OnCreate() {
  const auto& entries = HomeData().PivilegeEntryList();
  m_goEmpty->SetActive(entries.empty());
  ShowAll(m_items, entries, m_tfContent, m_itemPrivilege, [&](auto& item, auto& entry) {
    const auto row = HomeTables().GetHomePrivilegeConfig(entry->PrivilegeID);
    item.Show(static_cast<bool>(row));
    if (row) item.m_textDesc->SetText(Format(row->Desc, row->Param[0], row->Param[1], row->Param[2]));
  });
}

static Ptr<const ResDef::FuncPrevueConfig> Prevue() {
  return FuncOpenCfgMgr::Instance().GetFuncPrevueCfg(ToInt(ResDef::FuncType::FUNC_TYPE_HOME));
}
void HomePrevueUI::OnCreate() {
  const auto prevue = Prevue();
  if (!prevue) return;
  UISpriteHelper::SetSprite(m_imgPrevueImg, prevue->PrevueImg);
  m_textHomePrevueTitle->SetText(prevue->Title);
  m_textOpenFuncTxt->SetText(
      FuncOpenDataMgr::Instance().GetNotOpenTipsDesc(ToInt(ResDef::FuncType::FUNC_TYPE_HOME)));
}
void HomePrevueUI::OnClickOpenTipsBtn() {
  const auto prevue = Prevue();
  if (prevue)
    GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(static_cast<int32_t>(prevue->RuleTitle)),
                                                      G::R(static_cast<int32_t>(prevue->RulePage)));
}

// The floors of one tower.
#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/element.h"
#include "engine/text/colored.h"
#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"
#include "features/challenges/element_tower/towers.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IElementTowerUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

using Floor = Ptr<const ResDef::ChapterConfig>;

namespace {
void ShowLineUp(const ElementTower& tower, int32_t chapterId) {
  const Floor floor = LevelTables().GetChapterCfg(chapterId);
  if (floor) GameEvent::Get<IElementTowerUI>().ShowElementTowerEmbattleUI(tower.Activity, tower.Cfg(), floor);
}

// A run can begin at some floors only. Below others the player is asked whether he begins at the last of those.
void Fight(const ElementTower& tower, int32_t chapterId) {
  constexpr int32_t kTitle = 21001174, kFromThere = 21007041;
  const auto start = ElementTowerConfigMgr::Instance().GetLastMostRecentRecordCfg(tower.FirstChapter(), chapterId);
  if (!start) return;
  if (start->ChapterID == chapterId) return ShowLineUp(tower, chapterId);
  auto question = MakeQuestion(G::R(kFromThere, FloorOf(tower, start->ChapterID)), G::R(kTitle));
  question->ShowSkipTips = true;
  question->SkipTags = "ElementTowerItem.OnClickFightBtn";
  question->BtnAction[1] =
      Delegate<void()>::Fn(question.Get(), [&tower, begin = start->ChapterID] { ShowLineUp(tower, begin); });
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}
}  // namespace

struct ElementTowerItem : Bound<ElementTowerItem, ElementTowerItemView, UIWindowWidget> {
  void Init(const ElementTower& tower, Floor floor, bool isLowest) {
    constexpr int32_t kName = 20742002;
    const ElementTowerDataMgr& data = ElementTowerDataMgr::Instance();
    m_tower = &tower;
    m_floor = floor;
    m_isPassed = data.CheckTowerChapterIdIsPassed(tower, floor->ChapterID);
    const auto row = ElementTowerConfigMgr::Instance().GetElementTowerChapterConfig(floor->ChapterID);
    CanChallenge = row && data.CheckTowerChapterCanChallenge(tower, floor->ChapterID);

    m_textLevel->SetText(G::R(kName, FloorOf(tower, floor->ChapterID)));
    UISpriteHelper::SetSprite(m_imgBg, PictureOf(tower, m_isPassed ? TowerPicture::WonWall : TowerPicture::Wall));
    UISpriteHelper::SetSprite(m_imgTitleBg, PictureOf(tower, TowerPicture::Sign));
    m_textLevel->Tint =
        Readable(*m_textLevel, CanChallenge && !m_isPassed ? "f9efdb"_rgb : "999999"_rgb, House::Done);
    UISpriteHelper::SetSprite(m_imgWu, PictureOf(tower, TowerPicture::Fog));
    m_imgBottomBg->SetActive(isLowest);
    m_imgWu->SetActive(!m_isPassed && !CanChallenge);
    m_btnFight->SetActive(CanChallenge);
    UISpriteHelper::SetSprite(m_imgBox, m_isPassed ? "chest_wood_open" : "chest_wood");
    m_goFinish->SetActive(m_isPassed);
    CanChallenge ? m_boss.Show(*this, m_tfModel, *row, {row->MainModelScale, row->MainModelPosY}) : m_boss.Hide();
  }

  void OnClickFightBtn() { Fight(*m_tower, m_floor->ChapterID); }
  void OnClickRewardBtn() {
    GameEvent::Get<IElementTowerUI>().ShowElementTowerRewardDisplayUI(FloorOf(*m_tower, m_floor->ChapterID),
                                                                      m_floor->ChapterID, m_tower->ChallengeID);
  }

  bool CanChallenge = false;  // the next floor to climb

 private:
  Ptr<const ElementTower> m_tower;
  Floor m_floor;
  bool m_isPassed = false;
  TowerBoss m_boss;
};

struct ElementTowerUI : Bound<ElementTowerUI, ElementTowerUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true, 0, true);
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  }
  void RegisterEvent() override {
    AddUIEvent<&ElementTowerUI::Refresh>(IElementTowerUI_Event::UpdateElementTowerData);
    AddUIEvent<&ElementTowerUI::CheckOpenTower>(ICommUI_Event::OnActivityOpenChg);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_tower = ElementTower::Find(ResDef::ActivityType(numbers[0]));
    Refresh();
  }

  void OnClickRankBtn() {
    if (m_tower) ShowTowerRanking(*m_tower);
  }
  void OnClickAchieveBtn() {
    if (m_tower) ShowTowerRewards(*m_tower);
  }

 private:
  void CheckOpenTower() {
    if (m_tower && TellIfGone(m_tower->Activity)) Close();
  }
  void Refresh() {
    if (!m_tower || !m_tower->Cfg() || m_tower->FirstChapter() == 0) return;
    const ElementTowerDataMgr& data = ElementTowerDataMgr::Instance();
    m_textTitle->SetText(m_tower->Cfg()->ChallengeName);
    m_tfAchieveRed->SetActive(data.CheckHasRewardCanGet());
    // Above the highest floor there is none: then the run shows that one.
    const int32_t first = m_tower->FirstChapter(), won = first + data.GetUnlockTowerCnt(m_tower->ChallengeID) - 1;
    const bool goesOn =
        static_cast<bool>(ElementTowerConfigMgr::Instance().GetNextElementTowerChapterCfg(first, won));
    const auto floors = data.GetDisPlayChapterConfig(m_tower->ChallengeID, goesOn ? won + 1 : won);
    ShowAll(m_floors, floors, m_rectLevelNode, m_itemLevel, [&](auto& item, auto& floor, int32_t place) {
      item.Init(*m_tower, floor, place + 1 == floors.Count());
    });
    if (std::exchange(m_won, won) != won) ScrollToNext();
  }
  // Shows the next floor to climb, with the one above it. Who has climbed them all sees the highest.
  void ScrollToNext() {
    if (m_floors.empty()) return;
    const auto next = std::ranges::find_if(m_floors, [](const auto& floor) { return floor->CanChallenge; });
    PlaceNow(*m_go);
    const Node& floor = *(next != m_floors.end() ? *next : m_floors.front())->m_go;
    const float above = std::max(-floor.GetRect()->Anchored.y - floor.Size().y, 0.0f);
    const float hidden = m_rectLevelNode->Size().y - m_scrollLevel->GetNode()->Size().y;
    if (hidden > 0) m_scrollLevel->SetNormalizedPosition({0, 1 - std::min(above / hidden, 1.0f)});
  }

  Ptr<const ElementTower> m_tower;
  int32_t m_won = 0;  // the last floor that he has won, as it was shown
  std::vector<Handle<ElementTowerItem>> m_floors;
};

void AddFloorWindows() { RegisterWindows<ElementTowerUI>(); }

#include "features/battle/bars/battle_bars.h"

#include <algorithm>

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/monster_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "client/actor/actor_manager.h"
#include "core/time/game_timer.h"
#include "features/battle/bars/battle_bars_ui.h"
#include "features/battle/bars/monster_hp_bar.h"
#include "features/battle/bars/monster_markers.h"
#include "features/battle/bars/skill_box.h"
#include "features/battle/bars/team_state.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/gm/client_gm.h"
#include "game/tables/monster_config_mgr.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"
#include "ui/window/window_classes.h"

using BattleCore::ActorEntityType;
using BattleCore::VisualParam;

namespace {

bool IsOwnHero(const GameActor& actor) {
  return actor.IsSelf() && actor.ActorType() == ActorEntityType::eGamePlayer;
}

}  // namespace

struct PlayerEntityHpBar : OverActor<PlayerEntityHpBar, PlayerEntityHpBarView> {
  void InitData(GameActor& actor) {
    m_gameActor = &actor;
    constexpr float kOfPets = 0.7f;
    const bool isPet = actor.ActorType() == ActorEntityType::ePet;
    const float size = actor.Entity().transform.Scale().x.AsFloat() * (isPet ? kOfPets : 1);
    m_go->Scale = {size, size, size};
    if (isPet) {  // a number that can be read would cover the small bar
      constexpr float kBelow = 24;
      m_textBlood->GetNode()->Scale = Vec3(1, 1, 1) * (1 / kOfPets);
      m_textBlood->GetNode()->GetRect()->Anchored.y = -kBelow;
    }
    m_goIconHeart->SetActive(!isPet);
  }
  void Refresh() {
    constexpr float kAboveFeet = 0.17f, kOfOwnHero = -0.34f;  // below the own hero it covers nobody
    const bool isOwnHero = m_gameActor && IsOwnHero(*m_gameActor);
    Follow(isOwnHero ? kOfOwnHero : kAboveFeet);
    if (IsDie()) return;
    if (isOwnHero) StayInSight();
    const BattleCore::ActorEntity& entity = m_gameActor->Entity();
    const int32_t hp = entity.Data->Hp(), maxHp = entity.Data->MaxHp();
    m_imgSlider->FillAmount = PartOf(static_cast<float>(hp), static_cast<float>(maxHp));
    m_textBlood->SetText(entity.Context().logic->IsDuel() ? "" : Format("{0}/{1}", hp, maxHp));
    RefreshMp(*entity.OwnPlayer->m_playerAoShuMgr);
  }

 private:
  // A hero who drifts to the bank takes his wide bar along only as far as all of it is seen.
  void StayInSight() {
    constexpr float kHeart = 57;  // stands out at the left
    const float room = (UISys::Mgr().GetCanvasWidthAndHeight().x - m_go->Size().x) / 2 - kHeart;
    const Vec3 place = m_go->Position();
    m_go->SetPosition({std::clamp(place.x, -room, room), place.y, place.z});
  }
  // Shows the magic points of a hero who can cast spells.
  void RefreshMp(const BattleCore::BattlePlayerAoShuMgr& spells) {
    const bool casts = m_gameActor->ActorType() == ActorEntityType::eGamePlayer && !spells.GetAoShuList().empty();
    m_imgMpBg->SetActive(casts);
    if (!casts) return;
    m_imgMpSlider->FillAmount = PartOf(static_cast<float>(spells.GetMp()), static_cast<float>(spells.GetMaxMp()));
    m_textAoShu->SetText(Format("{0}/{1}", spells.GetMp(), spells.GetMaxMp()));
  }
};

struct HpBarRoot : Bound<HpBarRoot, HpBarRootView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }

  void RegisterEvent() override { AddUIEvent<&HpBarRoot::OnBattleLeft>(IBattleUI_Event::CloseAllBattleUI); }
  void OnCreate() override {
    for (ActorEntityType type : {ActorEntityType::eMonster, ActorEntityType::eGamePlayer, ActorEntityType::ePet}) {
      for (GameActor* actor : ActorManager::Instance().GetAllActorByType(type)) AddActor(*actor);
    }
    ActorManager::OnActorCreate.Add<&HpBarRoot::AddActor>(this);
    ClientGm::OnShowMonsterHp.Add<&HpBarRoot::SetActorVisibleState>(this);
    // Moved late in each frame, once all actors have moved.
    GameTimerMgr::Instance().CreateLoopFrameLateTimer("HpBarRoot", GameTimerAction::Of<&HpBarRoot::Refresh>(this));
  }
  void OnDestroy() override { ActorManager::OnActorCreate.Remove<&HpBarRoot::AddActor>(this); }

  void SetActorVisibleState() {
    for (Handle<MonsterHpBarUI> bar : m_monsterHpList) bar->m_isActive = ClientGm::Instance().ShowMonsterHp;
  }
  // Between the stages of a chapter the window stays.
  void OnBattleLeft(bool isForGood) {
    if (isForGood) Close();
  }

  void AddActor(GameActor& actor) {
    if (actor.ActorType() == ActorEntityType::eGamePlayer) AddSkillBox(actor);
    if (actor.ActorType() == ActorEntityType::eMonster) {
      const auto config = MonsterConfigMgr::Instance().GetMonsterCfg(actor.Entity().ActorConfigId());
      if (config && config->IsShowHp == 1) {
        Add(m_monsterHpList, m_itemMonster, actor);
        if (static_cast<BattleCore::MonsterEntity&>(actor.Entity()).IsWaveFuncLimitType())
          Add(m_clocks, m_itemLimitClock, actor);
      }
      actor.On(BattleCore::EntityVisualEvent::ACOTR_STEALING_PLANT)
          .Add(Delegate<void(const VisualParam&)>::Fn(
              this, [this, thief = Handle<GameActor>(&actor)](const VisualParam&) {
                if (thief) Add(m_thieves, m_itemStealing, *thief);
              }));
    } else if (IsOwnHero(actor)) {
      Add(m_heroHpList, m_itemHero, actor);
    } else if (actor.ActorType() == ActorEntityType::eGamePlayer || actor.ActorType() == ActorEntityType::ePet) {
      Add(m_playerHpList, m_itemPlayer, actor);
      if (actor.ActorType() == ActorEntityType::eGamePlayer) Add(m_mates, m_itemTeamState, actor);
    }
  }

 private:
  // Each player has one box for names of skills; it passes to his hero of the next stage.
  void AddSkillBox(GameActor& hero) {
    Handle<PlayerGetSkillBoxWidget>& box = m_skillBoxes[hero.Entity().OwnPlayer->PlayerID];
    if (!box) box = CreateWidgetByPrefab<PlayerGetSkillBoxWidget>(m_itemSkillBox, m_tfBars);
    box->InitData(hero);
  }
  template <class Bar, class Template>
  void Add(std::vector<Handle<Bar>>& bars, const Template& prefab, GameActor& actor) {
    auto free = std::find_if(bars.begin(), bars.end(), [](Handle<Bar> bar) { return bar->IsDie(); });
    if (free == bars.end()) free = bars.insert(free, CreateWidgetByPrefab<Bar>(prefab, m_tfBars));
    (*free)->InitData(actor);
  }
  void Refresh() {
    if (!UISys::Instance().WorldCamera) return;  // nobody sees the battle
    for (Handle<MonsterHpBarUI> bar : m_monsterHpList) bar->Refresh();
    for (Handle<PlayerEntityHpBar> bar : m_playerHpList) bar->Refresh();
    for (Handle<PlayerEntityHpBar> bar : m_heroHpList) bar->Refresh();
    for (Handle<MonsterStealingUI> thief : m_thieves) thief->Refresh();
    for (Handle<MonsterLimitClockUI> clock : m_clocks) clock->Refresh();
    for (Handle<TeamPlayerStateItemUI> mate : m_mates) mate->Refresh();
    for (const auto& [player, box] : m_skillBoxes) box->Refresh();
  }

  std::vector<Handle<MonsterHpBarUI>> m_monsterHpList;
  std::vector<Handle<PlayerEntityHpBar>> m_playerHpList, m_heroHpList;  // other players'; those of the player here
  std::vector<Handle<MonsterStealingUI>> m_thieves;
  std::vector<Handle<MonsterLimitClockUI>> m_clocks;
  std::vector<Handle<TeamPlayerStateItemUI>> m_mates;
  std::map<uint64_t, Handle<PlayerGetSkillBoxWidget>> m_skillBoxes;
};

void BattleBarsUIController::RegUIMessage() {
  GameEvent::AddListener<&BattleBarsUIController::ShowBattleHpBarRootUI>(IBattleUI_Event::ShowBattleHpBarRootUI,
                                                                         this);
}

void BattleBarsUIController::ShowBattleHpBarRootUI() { UISys::Mgr().ShowNoTweenWindow<HpBarRoot>(); }

void InGame_battle_bars() {
  RegisterComponent<PlayerGetSkilBoxAnimData>();
  RegisterWindows<HpBarRoot>();
  AddController<BattleBarsUIController>();
}

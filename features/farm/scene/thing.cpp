/*
 * Draws decorations from their config rows and makes the widget class that suits each. InitWidget
 * is the way in: it takes id and owner, looks up m_row, has the subclass draw itself in
 * RefreshWidget when something differs, and then sees to sound, effect and red point. The
 * subclasses build on ShowPicture and ShowFigure, between which the row's ModelPath decides. These
 * helpers read m_row without a check, so they may run only after InitWidget has found a row. Names
 * and sounds later follow the editor, the work on the lands and the page.
 */
#include "features/farm/scene/thing.h"

#include <utility>

#include "client/audio/audio_mgr.h"
#include "client/audio/audio_sys.h"
#include "config/rows/home_decoration.h"
#include "core/service/upcalls.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "features/farm/scene/beings.h"
#include "features/farm/scene/land_widget.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/IMissionUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/missions/mission_data_mgr.h"
#include "game/shop/shop_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "proto/mission.h"
#include "proto/shop.h"
#include "ui/effect/replay.h"
#include "ui/farm/farm_places.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"

namespace {
using Func = ResDef::HomeDecorationFuncType;
constexpr int32_t kHouse = ToInt(HomeDecorationTypeDefine::House), kLand = ToInt(HomeDecorationTypeDefine::Land),
                  kPet = ToInt(HomeDecorationTypeDefine::Pet);

bool IsEditing() { return Upcall<IUiUpcalls>().HasWindow("HomeDecorationUI"); }

bool HasAchievement() {
  for (const auto& info : MissionData().GetShowAchieveList(true)) {
    if (info->AchieveEntry->CompleteTime != 0 && info->AchieveEntry->HaveDrawn == 0) return true;
  }
  return false;
}
}  // namespace

bool HasFreeFarmGoods() {
  const ShopDataMgr& shops = ShopData();
  return shops.CheckShopHasFreeGoods(ToInt(net::ShopType::SHOP_TYPE_HOME_DECORATION_SHOP)) ||
         shops.CheckShopHasFreeGoods(ToInt(net::ShopType::SHOP_TYPE_HOME_FARM_SHOP));
}

void HomeDecorationWidgetBase::RegisterEvent() {
  AddUIEvent<&HomeDecorationWidgetBase::OnSave>(IHomeUI_Event::OnSaveHomeDecoration);
  AddUIEvent<&HomeDecorationWidgetBase::OnWork>(IHomeUI_Event::OnHomeFarmLandOperStateChange);
  AddUIEvent<&HomeDecorationWidgetBase::OnEditor>(IHomeUI_Event::OnDecorationUIOpen);
  AddUIEvent<&HomeDecorationWidgetBase::OnEditorEnd>(IHomeUI_Event::OnDecorationUIClose);
}

void HomeDecorationWidgetBase::InitWidget(int32_t decorationID, uint64_t owner) {
  constexpr uint32_t kSwitched = 540;
  // m_id starts at 0 and goes back to 0 when the thing is emptied, so the next decoration after
  // that counts as another one and is drawn in full.
  const bool isOther = std::exchange(m_id, decorationID) != decorationID;
  const bool isOtherFarm = std::exchange(m_owner, owner) != owner;
  m_row = decorationID == 0 ? nullptr : HomeTables().GetDecorationConfig(decorationID);
  Show(m_row != nullptr);
  if (!m_row) return;
  if (isOther || isOtherFarm || HasNews()) {
    m_go->SetPosition({m_row->Pos.X, m_row->Pos.Y, 0});
    RefreshWidget();
    ShowName(!IsEditing());
  }
  PlaySound();
  if (IsEditing()) PlayEffect(kSwitched);
  RefreshRedPoint();
  HomeData().TryDeleteNewUnlockDecoration(m_id);
}

void HomeDecorationWidgetBase::SetOrder(int32_t order) { m_go->GetOrAdd<Canvas>().SortingOrder = order; }
// A row with scale 0 is drawn at scale 1, not shrunk to nothing.
float HomeDecorationWidgetBase::Scale() const { return m_row->ModelScale == 0 ? 1 : m_row->ModelScale; }
bool HomeDecorationWidgetBase::ShowPicture(const Handle<Image>& image) {
  const bool isPicture = m_row->ModelPath.empty();
  image->SetActive(isPicture);
  if (!isPicture) return false;
  UISpriteHelper::SetSprite(image, m_row->ImageRes, true);
  image->GetNode()->Scale = {Scale(), Scale(), 1};
  return true;
}

Handle<UISpineWidget> HomeDecorationWidgetBase::ShowFigure(Handle<Node> place) {
  const std::string& path = m_row->ModelPath;
  // A model with the same path is kept, so changing to a row with the same figure only sets its
  // animation and scale anew. With another path, or none, the old model goes first; an empty path
  // then leads to null.
  if (m_model && !m_model->ComparePathStr(path)) {
    m_model->Destroy();
    m_model = nullptr;
  }
  if (!m_model && !path.empty()) m_model = CreateWidgetByResPath<UISpineWidget>(path, place);
  if (!m_model) return nullptr;
  m_model->SetPathStr(path);
  m_model->SetSpineAnimation("idle", true);
  m_model->ChangeSpineScale(Scale());
  return m_model;
}
void HomeDecorationWidgetBase::ShowName(bool isShown) {
  if (!m_name || !m_row) return;
  m_name->m_textName->SetText(m_row->Name);
  m_name->m_go->SetPosition({m_row->NamePos.X, m_row->NamePos.Y, 0});
  // The caller merely permits the name. It also needs the player's own farm and a row that asks
  // for it, so OnEditorEnd and OnWork needn't check either.
  m_name->Show(isShown && IsOwn() && m_row->ShowName != 0);
}

// A sound that is heard already goes on.
void HomeDecorationWidgetBase::PlaySound() {
  const uint32_t wanted = m_row && m_go->Active() && m_row->Type != kLand ? m_row->SoundEffectID : 0;
  // Both tests are needed: StopSound empties m_sound but leaves m_soundRow, so after the page was
  // hidden the same row, say 12, still matches and yet has to be started again.
  if (m_sound != 0 && m_soundRow == wanted) return;
  StopSound();
  m_soundRow = wanted;
  if (wanted != 0) m_sound = AudioSys::GameMgr().PlayAudioEffect(static_cast<int32_t>(wanted));
}
void HomeDecorationWidgetBase::StopSound() {
  if (m_sound != 0) AudioSys::GameMgr().StopAudioClip(std::exchange(m_sound, 0));
}

// Called when the player has saved his choice: a decoration that he owns, and that didn't stand there before,
// comes with dust.
void HomeDecorationWidgetBase::OnSave() {
  constexpr uint32_t kPutUp = 537;
  if (!m_row || !Visible() || !HomeData().CheckDecorationIsUnlock(m_id)) return;
  // This relies on the list still holding the old choice when the event arrives. If the new choice
  // were stored earlier, the list would contain the id and no dust would come.
  if (!HomeData().GetTypeUsingDecorationIDList(m_row->Type).Contains(m_id)) PlayEffect(kPutUp);
}

// The effect for small things; those for middle and large ones have the next numbers.
void HomeDecorationWidgetBase::PlayEffect(uint32_t smallOne) {
  constexpr int32_t kSound = 272, kSizes = 3;
  if (m_effect) m_effect->Destroy();
  m_effect = nullptr;
  if (m_row->ShowEff == 0) return;
  // ShowEff 1, 2 and 3 turn 537 into 537, 538 and 539, and 540 into 540, 541 and 542. A larger
  // value gives the sound without an effect, 0 gives neither, and pets make no sound here.
  if (m_row->ShowEff <= kSizes) m_effect = PlayOnce(smallOne + m_row->ShowEff - 1u, EffectPlace());
  if (m_row->Type != kPet) Upcall<IUiUpcalls>().PlaySound(kSound);
}

void HomeDecorationWidgetBase::OnWork(HomeFarmLandOperState, HomeFarmLandOperState now) {
  if (now != HomeFarmLandOperState::Assist) ShowName(now == HomeFarmLandOperState::None);
}

// --- Things

void FarmThing::RegisterEvent() {
  // This override replaces that of the base class, so without this call the thing would no longer
  // hear of saving, of work or of the editor.
  HomeDecorationWidgetBase::RegisterEvent();
  RefreshOn<&FarmThing::RefreshRedPoint>(
      IHomeUI_Event::OnHomeFarmDataChange, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
      IShopLogicEvent_Event::OnShopItemChange, IMissionUI_Event::RefreshAchievePage);
  RefreshOnMoney<&FarmThing::RefreshRedPoint>();
}

void FarmThing::RefreshWidget() {
  SetOrder(m_row->SortOrder);
  // The picture is set first, because the tap area is measured from it: a picture 200 wide at
  // scale 0.5 gives 100. For a row with a figure the button is off, and the figure takes the taps
  // instead.
  m_btnThing->SetActive(ShowPicture(m_imgRes));
  // Taps count on the whole picture.
  m_btnThing->GetNode()->GetRect()->SizeDelta = m_imgRes->GetNode()->Size() * Scale();
  m_btnThing->Interactable = m_row->ClickEnable != 0 && IsOwn();
  constexpr float kWhenPressed = 0.95f;
  if (const auto figure = ShowFigure(m_tfModel)) {
    figure->BindClickEvent(Delegate<void()>::Of<&FarmThing::OnClickThingBtn>(this),
                           m_row->ClickEnable != 0 && IsOwn(), kWhenPressed);
  }
  EnterFarm(m_go, m_row->SortOrder);
}

void FarmThing::RefreshRedPoint() {
  const auto func = static_cast<Func>(m_row ? m_row->Func.FuncValue : 0);
  const bool isRed = func == Func::HOME_DECORATION_FUNC_TYPE_GOD_STATUE ? HomeData().HasGodStatueRedPoint()
                     : func == Func::HOME_DECORATION_FUNC_TYPE_SHOP     ? HasFreeFarmGoods()
                     : func == Func::HOME_DECORATION_FUNC_TYPE_TASK
                         ? HomeData().HashTaskRedPoint() || HasAchievement()
                         : false;
  m_tfRedPoint->SetActive(isRed && IsOwn());
}

void FarmThing::OnClickThingBtn() {
  constexpr int32_t kBoardSound = 206;
  if (!IsOwn() || !m_row) return;
  // The function decides first and the type is asked only in the default case, so a house whose
  // row has one of the functions above opens the window of that function.
  switch (static_cast<Func>(m_row->Func.FuncValue)) {
    case Func::HOME_DECORATION_FUNC_TYPE_GOD_STATUE: return GameEvent::Get<IHomeUI>().ShowGodStatueUpUI();
    case Func::HOME_DECORATION_FUNC_TYPE_SHOP:
      return GameEvent::Get<IHomeUI>().ShowHomeShopUI(net::ShopType::SHOP_TYPE_HOME_FARM_SHOP);
    case Func::HOME_DECORATION_FUNC_TYPE_TASK:
      Upcall<IUiUpcalls>().PlaySound(kBoardSound);
      return GameEvent::Get<IHomeUI>().ShowHomeMissionUI();
    default:
      if (m_row->Type == kHouse) GameEvent::Get<IHomeUI>().ShowHomeFarmDetailUI();
  }
}

// --- The scenery

void FarmScenery::RefreshWidget() {
  m_imgScenery->SetActive(!ShowFigure(m_tfModel));
  if (!m_row->ImageRes.empty()) UISpriteHelper::SetSprite(m_imgScenery, m_row->ImageRes);
}
void FarmScenery::OnClickSceneryBtn() {
  HomeFarmLandMgr& lands = HomeLands();
  // While a work is on, a tap only ends it; calling the farmer takes another one. He is called for
  // taps below the origin of m_tfHorizon, so y = -30 counts and y = 30 doesn't.
  if (lands.OperState() != HomeFarmLandOperState::None) {
    lands.ChangeLandOperState(HomeFarmLandOperState::None, nullptr);
  } else if (IsOwn() && !IsEditing() && ScreenToLocal(*m_tfHorizon, Pointer::Position()).y < 0) {
    const Vec2 place = ScreenToLocal(*m_go, Pointer::Position());
    GameEvent::Get<IHomeUI>().OnClickHomeDecorationBg(m_go->World().Point({place.x, place.y, 0}));
  }
}

// ---

Handle<HomeDecorationWidgetBase> MakeDecoration(UIWindowBase& owner, Handle<Node> parent,
                                                Ptr<const ResDef::HomeDecorationConfig> row) {
  // The function picks the class, not the type. FarmScene::Put keeps the widget it gets, so for an
  // only-one type the first row's function settles the class for later rows too.
  switch (static_cast<Func>(row->Func.FuncValue)) {
    case Func::HOME_DECORATION_FUNC_TYPE_THEME: return owner.CreateWidgetByType<FarmScenery>(parent);
    case Func::HOME_DECORATION_FUNC_TYPE_Land: return owner.CreateWidgetByType<HomeDecorationLandWidget>(parent);
    case Func::HOME_DECORATION_FUNC_TYPE_NPC: return owner.CreateWidgetByType<FarmAnimal>(parent);
    case Func::HOME_DECORATION_FUNC_TYPE_RANDOM_EVENT: return owner.CreateWidgetByType<FarmGuest>(parent);
    case Func::HOME_DECORATION_FUNC_TYPE_DOG: return owner.CreateWidgetByType<FarmDog>(parent);
    case Func::HOME_DECORATION_FUNC_TYPE_ZHUJUE_FASHION: return nullptr;
    default: return owner.CreateWidgetByType<FarmThing>(parent);
  }
}

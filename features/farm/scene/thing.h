// What stands on a farm: a house, a shop, a statue, animals. The scene (scene.h) makes one for each decoration
// that is shown, and tells it to show another one when the player changes his farm.
#pragma once

#include "features/farm/scene/farm_ui.h"
#include "game/farm/farm_work.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_window_widget.h"

struct UISpineWidget;
namespace ResDef {
struct HomeDecorationConfig;
}  // namespace ResDef

struct FarmName : Bound<FarmName, FarmNameView, UIWindowWidget> {};

class HomeDecorationWidgetBase : public UIWindowWidget {
 public:
  using Row = Ptr<const ResDef::HomeDecorationConfig>;

  void RegisterEvent() override;
  void OnDestroy() override { StopSound(); }

  // `owner` 0: the player. A second call with the same decoration only looks for news.
  void InitWidget(int32_t decorationID, uint64_t owner);
  int32_t DecorationID() const { return m_id; }  // 0: hidden

  virtual void OnHomePageVisible() { PlaySound(); }
  virtual void OnHomePageHide() { StopSound(); }
  void OnHidden() override { StopSound(); }
  virtual void RefreshRedPoint() {}

 protected:
  virtual void RefreshWidget() = 0;  // called for another decoration, on another farm, or with news
  virtual bool HasNews() const { return false; }
  virtual Handle<Node> EffectPlace() { return m_go; }
  bool IsOwn() const { return m_owner == 0; }
  // A building of the player's own farm leads somewhere; those of others don't.
  void SetOrder(int32_t order);
  float Scale() const;
  // Shows the decoration's picture. False for a decoration that has a figure instead.
  bool ShowPicture(const Handle<Image>& image);
  // Shows the decoration's figure. None for a decoration that has a picture instead.
  Handle<UISpineWidget> ShowFigure(Handle<Node> place);

  Row m_row;
  uint64_t m_owner = 0;
  Handle<FarmName> m_name;  // for decorations that can show a name

 private:
  void ShowName(bool isShown);  // not while the player works on his lands or decorates
  void OnSave();
  void OnWork(HomeFarmLandOperState before, HomeFarmLandOperState now);
  void OnEditor() { ShowName(false); }
  void OnEditorEnd() { ShowName(true); }
  void PlayEffect(uint32_t smallOne);
  void PlaySound();
  void StopSound();

  int32_t m_id = 0;
  uint32_t m_sound = 0;
  uint32_t m_soundRow = 0;  // the row of the sound that is heard
  Handle<UIEffectGo> m_effect;
  Handle<UISpineWidget> m_model;
};

// Decorations that can be tapped, shown as a picture or a figure: houses, the statue, the shop, the board.
struct FarmThing : Bound<FarmThing, FarmThingView, HomeDecorationWidgetBase> {
  void BindMemberProperty() override { m_name = CreateWidget<FarmName>(m_itemName); }
  void RegisterEvent() override;
  void OnClickThingBtn();
  void RefreshRedPoint() override;

 protected:
  void RefreshWidget() override;
  Handle<Node> EffectPlace() override { return m_tfEffect; }
};

// The scenery. A tap beside all things ends the work on the lands, or calls the farmer there.
struct FarmScenery : Bound<FarmScenery, FarmSceneryView, HomeDecorationWidgetBase> {
  void OnClickSceneryBtn();

 protected:
  void RefreshWidget() override;
};

// Whether one of the farm's two shops has something for nothing.
bool HasFreeFarmGoods();

// The widget that suits the kind of decoration; none for the looks of the player, which are no things on the farm.
Handle<HomeDecorationWidgetBase> MakeDecoration(UIWindowBase& owner, Handle<Node> parent,
                                                Ptr<const ResDef::HomeDecorationConfig> row);

/*
 * Shows either a still picture or a moving model in its place, and makes the model anew only when
 * the path differs from the one it was made from.
 */
#include "ui/plant_card/card_picture.h"

#include "ui/look/ui_sprite_helper.h"

void CardPicture::Show(UIWindowBase& owner, Handle<Image> still, Handle<Node> place,
                       Handle<UISpineWidget>& model) const {
  still->SetActive(Model.empty());
  place->SetActive(!Model.empty());
  if (Model.empty()) return UISpriteHelper::SetSprite(still, Picture);
  if (!model || !model->ComparePathStr(Model)) {
    if (model) model->Destroy();
    model = owner.CreateWidgetByResPath<UISpineWidget>(Model, place);
    if (!model) return;
    model->SetPathStr(Model);
  }
  // A kept model is placed again too, because two cards can share a path and differ in scale or
  // position.
  model->ChangeSpineScale(Scale);
  model->ChangeSpineLocalPos(At.x, At.y, 0);
}

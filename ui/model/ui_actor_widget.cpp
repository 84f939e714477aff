#include "ui/model/ui_actor_widget.h"

#include "client/player/current_player.h"
#include "client/player/player_parts.h"
#include "client/tables/model_config_mgr.h"
#include "core/text/param_config_mgr.h"
#include "engine/effects/clips.h"
#include "ui/look/ui_sprite_helper.h"

void UIActorWidget::UpdateModel(uint32_t mainModelID) {
  auto model = ModelConfigMgr::Instance().GetModelConfig(mainModelID);
  SetActive(model != nullptr);
  if (!model) return;
  const std::string& picture = model->UIShowModelFile.empty() ? model->ModelFile : model->UIShowModelFile;
  UISpriteHelper::SetSprite(FindChildComponent<Image>("UIModelRoot"), picture);
  m_modelCreateCallBack();
}

void UIActorWidget::UpdatePlayerModel(RoleBodyType bodyType, uint32_t clothID) {
  uint32_t model = ModelConfigMgr::Instance().GetFashionModelId(bodyType, clothID);
  bool isMan = bodyType == RoleBodyType::ROLE_BODY_MALE;
  FuncIdDef plain = isMan ? FuncIdDef::DefaultMaleModelID : FuncIdDef::DefaultFemaleModelID;
  UpdateModel(model != 0 ? model : static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(plain)));
}

void UIActorWidget::UpdateMainPlayerModel() {
  constexpr int32_t kCloth = 1;
  const Ref<PlayerData>& player = CurPlayer();
  if (!player) return;
  UpdatePlayerModel(static_cast<RoleBodyType>(player->BodyType),
                    player->FashionData ? player->FashionData->GetWearingFashionIdByFashionType(kCloth) : 0);
}

bool UIActorWidget::PlayAnimation(std::string_view name, bool loop) {
  return FindChildComponent<Clips>("UIModelRoot")->Play(name, loop);
}

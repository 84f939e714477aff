/*
 * Swaps a priced node's picture only where MiniGameLib::IsDouZuanPay holds.
 */
#include "ui/style/host_coins.h"

#include "core/package/mini_game_lib.h"
#include "ui/look/ui_sprite_helper.h"

void ShowHostCoins(Handle<Node> priced, std::string_view picture) {
  if (MiniGameLib::IsDouZuanPay()) UISpriteHelper::SetSprite(priced->Get<Image>(), picture);
}

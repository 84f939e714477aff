#include "game/net/request.h"

#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/command.h"

bool IsRefused(const net::ProtoResult& result) {
  if (result.Ret == 0) return false;
  ShowTip(result);
  return true;
}

RefCounted* request::MessageIn(const Ref<net::CSPkg>& packet, int32_t command) {
  return packet ? packet->Body->Member(command) : nullptr;
}

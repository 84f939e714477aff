// Small things that every feature needs around its replies and nodes.
#pragma once

#include <span>

#include "base/type_name.h"
#include "core/service/msg_result.h"
#include "net/packet/cs_pkg.h"

class Node;

struct QexUtil {
  // Tells the player when there is no message T, or something went wrong on its way. `msg`: the message or its
  // packet.
  template <class T, class M>
  static bool CheckHaveError(CSMsgResult result, const Ref<M>& msg) {
    return ReportError(result, !msg, TypeName<T>(), FullTypeName<T>());
  }

  // A line typed in the GM console: "$..." is for the client, all others are for the server.
  static void ExcuteGM(const std::string& strGM);
  // False, after telling the player, when a PC build was started from a shared folder.
  static bool CheckValidClient();
  static bool IsSharedFolder(const std::string& folder);

  // These functions accept a missing node.
  static void SafeDestroyChildren(Node* parent);
  static void SafeDestroy(Node* node, bool bDetach = false);
  // `childLayer`: the layer of everything below the node, unless it is 0.
  static void SetLayer(Node* node, int32_t layer, int32_t childLayer = 0);
  static void SetGoActive(Node* node, bool active);

  // How far `value` has come along the marks `args`, which stand at equal distances on the bar.
  static float CalculateProgressBarValue(int32_t value, std::span<const int32_t> args);

 private:
  static bool ReportError(CSMsgResult result, bool isMissing, std::string_view type, std::string_view fullType);
};

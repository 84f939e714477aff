// Various helpers of the framework.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/list.h"
#include "engine/scene/node.h"

struct VqZundaUtil {
  // The result must never change: stored records are found by this number.
  static constexpr int32_t GetHashCodeByString(std::string_view text) {
    uint32_t hash = 2166136261u;
    for (char letter : text) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int32_t>(hash);
  }

  // The node's C, added when it has none.
  template <class C>
  static C& AddZundaBehaviour(Node& node) {
    return node.GetOrAdd<C>();
  }
  template <class C>
  static void RmvZundaBehaviour(Node& node) {
    Destroy(node.Get<C>());
  }
  // The node at the path "a/b/c" below this one.
  static Handle<Node> FindChild(Handle<Node> node, std::string_view path) {
    return node ? node->Find(path) : nullptr;
  }
  template <class C>
  static Handle<C> FindChildComponent(Handle<Node> node, std::string_view path) {
    Handle<Node> child = FindChild(node, path);
    return child ? child->Get<C>() : nullptr;
  }
  // The first node of this name anywhere below the node.
  static Handle<Node> FindChildByName(Handle<Node> node, std::string_view name) {
    return node ? node->FindBelow(name) : nullptr;
  }
  static Handle<Node> Instantiate(Handle<Node> node);
  // Sets the layer of the node and all nodes below, except those on the layer `ignorLayer`, unless that is 0.
  static void SetLayer(Node& node, int32_t layer, int32_t ignorLayer = 0);

  // Random numbers for what players see, never for the battle. From min to max - 1.
  static int32_t RandomRangeInt(int32_t min, int32_t max);
  static float RandomRangeFloat(float min, float max);
  static Vec2 RandomInsideCircle(float radius);
  static Vec2 RandomOnCircle(float radius);

  // The texts of all groups in the first match, beginning with the whole match. A single empty text when nothing
  // matches, or when the pattern is wrong.
  static List<std::string> GetRegexMatchGroups(const std::string& pattern, const std::string& input);
  static int32_t GetUtf8Len(std::string_view text) { return static_cast<int32_t>(text.size()); }
  static int32_t GetCsBytesLen(std::string_view bytes) { return static_cast<int32_t>(bytes.size()); }

  static void SetBLogLevel(uint32_t level);
  static void SetFrameRate(int32_t rate);
  static int32_t GetFrameRate();
};

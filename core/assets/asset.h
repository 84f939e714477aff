// What the game loads by path, such as "UI/MailUI" or "Config/BindText". Assets are shared and never changed.
#pragma once

#include <string>

#include "base/object.h"
#include "base/ref.h"
#include "core/assets/anim_curve.h"

class Node;
struct Picture;
struct SoundClip;

struct Asset : RefCounted {
  std::string Name;  // the last part of its path
};

// A file whose bytes are used as they are: tables, JSON, lines of text.
struct TextAsset : Asset {
  std::string Bytes;
  // The bytes up to the first zero, as valid UTF-8.
  std::string Text() const;
};

// The template from which scene objects are cloned.
struct GameObjectAsset : Asset {
  Handle<const Node> Template;
};

struct PictureAsset : Asset {
  const Picture* Shown = nullptr;  // never null in a loaded asset
  Ref<Picture> Own;                // owns a picture that isn't among those of content/art
};

struct SoundAsset : Asset {
  const SoundClip* Clip = nullptr;  // never null in a loaded asset
};

// Names a way of drawing. A *.shader file holds only that name: the engine itself knows how to draw so.
struct Shader : Asset {};

struct AnimCurveAsset : Asset {
  AnimationCurve m_curve;
};

// A kind of asset that a caller asks for: IsAsset<TextAsset>. IsAsset<Asset> takes any.
using AssetType = bool (*)(const Asset&);
template <class T>
bool IsAsset(const Asset& asset) {
  return dynamic_cast<const T*>(&asset);
}
template <>
inline bool IsAsset<Asset>(const Asset&) {
  return true;
}
// The asset as a T; null when it is of another kind.
template <class T>
Ref<T> AssetAs(const Ref<Asset>& asset) {
  return Ref<T>(dynamic_cast<T*>(asset.Get()));
}

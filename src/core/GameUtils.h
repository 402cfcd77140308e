// Finding, hiding and shaking scene objects, random texts, and the app's page in the store.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Layers.h"
#include "engine/widgets/ScrollView.h"

class GameUtils {
 public:
  static constexpr Vector3 FarPosition{0, 0, 10000};

  static uint32_t GetLayerMask(Layer layer) { return LayerMask(layer & 31); }
  static bool IsMe(int64_t uid);  // the player

  // The first object of that name, depth first, whatever its case; "a/b" finds b at or below a. With `direct`
  // the parent itself counts only with exactly this name, and "/" has no meaning there.
  static SceneObject* GetTranformChildByName(SceneObject* parent, std::string_view name, bool direct = false);
  static void ChangeGameobjectLayer(SceneObject& parent, std::string_view layerName) {
    ChangeGameobjectLayer(parent, LayerByName(layerName));
  }
  static void ChangeGameobjectLayer(SceneObject& parent, int layer) { parent.SetLayer(layer, true); }

  // The nearest scroll view around the object that moves like this.
  static ScrollView* GetScorllParent(SceneObject* tr, Movement ver);
  // The nearest on the object and around it; none for a root, whatever stands on it.
  template<class T>
  static T* GetCompentParent(const SceneObject* tr) {
    return tr && tr->Parent() ? tr->InParents<T>() : nullptr;
  }
  // One of each object around it, the nearest first.
  template<class T>
  static std::vector<T*> GetCompentsParent(const SceneObject* tr) {
    std::vector<T*> found;
    for (const SceneObject* node = tr ? tr->Parent() : nullptr; node; node = node->Parent()) {
      if (T* component = node->Get<T>()) found.push_back(component);
    }
    return found;
  }

  // Calls for attention, again and again until the handle is killed.
  static TweenHandle ShakingTr(SceneObject& tr);
  static void SetActiveFalseByMoveFaraway(SceneObject& go) { go.SetPosition(FarPosition); }
  // Gives the widgets below the object, in order, the depths from minDepth + 1 on; returns the last.
  static int SetDepthCompents(SceneObject* tr, int minDepth);

  // The client's own id of a purchase: the player, the server's time and six random letters or digits. Nobody
  // can guess the next one.
  static std::string CreateRandomPurchaseId(std::string_view userId);
  // Drawn evenly from the custom characters and from each set asked for; empty when there are none.
  static std::string GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe,
                                     std::string_view custom);

  static std::string GetAppStoreUrl();
};

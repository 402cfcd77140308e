// Unix seconds as dates and back, and small helps for placing and greying objects.
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/text/Text.h"
#include "engine/values/Clock.h"
#include "engine/widgets/Image.h"

class ExtraMethods {
 public:
  static DateTime ToDateTime(int seconds) { return DateTime(std::chrono::seconds(seconds)); }
  // To the nearest second, halves to the even one. A local date counts as if it were UTC.
  static int ToUnixTime(DateTime date) {
    return static_cast<int>(RoundToEven(static_cast<double>(date.time_since_epoch().count()) / 1e6));
  }
  // At its parent's place, unturned and in its own size.
  static void Reset(SceneObject& object) {
    object.SetLocalPosition({});
    object.SetLocalRotation({});
    object.SetLocalScale({1, 1, 1});
  }
  static void TurnGray(Picture& picture) { picture.SetGrey(true); }
  static void TurnNormal(Picture& picture) { picture.SetGrey(false); }
};

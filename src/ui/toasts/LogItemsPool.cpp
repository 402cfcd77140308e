/*
 * Shows stacked tips while reusing a limited set of objects. A tip is in ActiveObjects until its
 * life timer ends or a newer one needs the room, then FadeOut moves it to DespawnObjects, from
 * where GetOneItem takes it again. The two lists together stay within MaxNum.
 */
#include "ui/toasts/LogItemsPool.h"

#include "engine/widgets/Opacity.h"

SceneObject* LogItemsPool::ShowOneItem() {
  // With the limit reached, this moves the oldest tip over, so that GetOneItem finds one to reuse.
  if (ActiveCount() >= place.MaxNum) FadeOut(0);
  LogItem item = GetOneItem();
  item.go->SetActive(true);
  Sequence()
      .Append(Tween::Scale(item.go, place.InitLargeScale, 0.12f))
      .Append(Tween::Scale(item.go, 1, 0.38f))
      .Play();
  item.life = Tween::Number<float>(item.go, 0, 1, 1, [](float) {})
                  .OnComplete([this, go = item.go] {
                    // Searched by object, because an index would shift as older tips leave.
                    for (size_t i = 0; i < ActiveObjects.size(); ++i) {
                      if (ActiveObjects[i].go == go) return FadeOut(i);
                    }
                  })
                  .Play();
  ActiveObjects.push_back(item);
  PlayItemsAnim();
  return item.go;
}

LogItemsPool::LogItem LogItemsPool::GetOneItem() {
  LogItem item{};
  if (ActiveObjects.size() + DespawnObjects.size() < static_cast<size_t>(place.MaxNum)) {
    item.go = Prefab->Copy(Parent);
  } else {
    item = DespawnObjects.front();
    DespawnObjects.pop_front();
    // A tip pushed out early still has its life timer running, which would otherwise fade it too
    // soon in its new use.
    item.life.Kill();
    item.fade.Kill();
    Tween::KillAll(item.go);
  }
  item.go->SetActive(false);
  item.go->SetLocalPosition(place.InitPos);
  item.go->SetLocalScale({1, 1, 1});
  SetOpacity(item.go, 1);
  return item;
}

void LogItemsPool::FadeOut(size_t index) {
  LogItem item = ActiveObjects[index];
  ActiveObjects.erase(ActiveObjects.begin() + static_cast<ptrdiff_t>(index));
  item.fade = Tween::Number<float>(item.go, 1, 0, 0.3f, [go = item.go](float alpha) {
                SetOpacity(go, alpha);
              }).OnComplete([go = item.go] {
                  go->SetActive(false);
                }).Play();
  DespawnObjects.push_back(item);
}

void LogItemsPool::PlayItemsAnim() {
  Vector3 at = place.InitPos;
  // From the newest back: with a start of -100 and a height of 50, three tips go to -100, -50 and
  // 0.
  for (auto item = ActiveObjects.rbegin(); item != ActiveObjects.rend(); ++item) {
    Tween::MoveLocal(item->go, at, 0.2f).Play();
    at.y += place.Height;
  }
}

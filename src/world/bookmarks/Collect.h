// The player's bookmarks on the world map. The server keeps them; each change asks for the whole list again.
#pragma once

#include <vector>

#include "core/RectPoint.h"
#include "core/Singleton.h"
#include "net/Granted.h"
#include "world/GridClickInfo.h"

namespace pb {
class PBPointCollect;
class WorldCollectDeleteReq;
class WorldCollectListResp;
}  // namespace pb

class Collect : public BaseGameSingleton<Collect> {
  COMPONENT(Collect, BaseGameSingleton<Collect>)
 public:
  Collect();
  ~Collect() override;

  const std::vector<pb::PBPointCollect>& GetCollectList() const { return collectList; }
  const pb::PBPointCollect* At(const GridClickInfo& tile) const;  // none when it has no bookmark
  const pb::PBPointCollect* At(int kingdom, Vector2Int place) const;

  void SendCollectRep();  // asks for the list
  void SendCollectAdd(const pb::PBPointCollect& point, Granted<> then = {});
  void SendCollectUpdate(const pb::PBPointCollect& point);
  void SendCollectDel(const pb::WorldCollectDeleteReq& points);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void UpdateCollectList(const pb::WorldCollectListResp& list);
  void OnGreeted(const Message& message);
  void OnRecvWorldCollectListResp(const Message& message);
  void OnRecvCollectAdd(const Message& message);
  void OnRecvCollectUpdate(const Message& message);
  void OnRecvCollectDel(const Message& message);

  std::vector<pb::PBPointCollect> collectList;
  bool hasLooked = false;  // some panel has asked for them
};

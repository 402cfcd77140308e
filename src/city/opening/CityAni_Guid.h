// The show that opens the game: settlers reach the city and build it, while the tutorial speaks in between.
//
//   CityAni_Guid::Show("CityAni", 0, [] { ... the tutorial's next step ... });
//
// Its clips (an Animator's states) call the methods below at their moments. At each `Next` the show stands
// still until it is shown on from there; the tutorial ends it early by `Skip`.
#pragma once

#include "city/BaseBuilding.h"
#include "engine/device/Audio.h"
#include "engine/motion/Animator.h"

class CityAni_Guid : public Component {
  COMPONENT(CityAni_Guid, Component, assetName, Play, PlaySound, PlaySoudOnDestroyStop, PlayBGM, Next, End,
            DisplayBuildingAni, ResetBuidling, LookAt, Skip)
 public:
  // Goes on with the show that runs, or brings in the one of this name. `next` hears each `Next` and the end;
  // also when there is no such show, so that nobody waits for it.
  static void Show(const std::string& name, int qidian, Action next);
  inline static Ref<CityAni_Guid> current;

  void Play(const std::string& name, int qidian);  // from so many half seconds on
  void Skip();                                     // ends it, and tells nobody
  Action AniNextCall;

  // For the clips.
  void PlaySound(const std::string& name);
  void PlaySoudOnDestroyStop(const std::string& name);  // falls silent with the show
  void PlayBGM(const std::string& name);
  void Next();
  void End();
  void LookAt(int build);              // brings the highest building of a type to the middle
  void DisplayBuildingAni(int build);  // shows it as being built
  void ResetBuidling();                // and all of those as they are

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Pause();

  std::string assetName;
  Ref<Animator> cityAniMator;
  std::vector<std::pair<Ref<AudioSource>, std::string>> stopList;  // with what they play
  // As being built, with the state that they really have.
  std::vector<std::pair<Ref<BaseBuilding>, BuildingState>> shownBuildings;
  bool isDestroy = false;  // it has ended
};

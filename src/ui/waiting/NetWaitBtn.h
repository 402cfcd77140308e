// On a button that sends a request: while a request with its opcode waits for the answer, a spinner covers
// the button and takes its taps.
//
//   <ConfirmButton text="Upgrade" click="Upgrade" also="NetWaitBtn" netWaitCMD="151"/>
#pragma once

#include "engine/widgets/Widget.h"

class NetWaitingBtn;

class NetWaitBtn : public Component {
  COMPONENT(NetWaitBtn, Component, netWaitCMD)
 public:
  int netWaitCMD = 0;  // 0: none

  void StartWaitCMDListening();
  void ShowWaitCMD();
  void DelWaitBtn();

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<NetWaitingBtn> WaitingGa;
};

// The spinner. It is seen only when the answer takes longer than a moment.
class NetWaitingBtn : public Component {
  COMPONENT(NetWaitingBtn, Component, waitingObject)
 public:
  static NetWaitingBtn* InitCMDWait(int cmd, SceneObject* target);
  void Init(int cmd, SceneObject* target);
  int Cmd() const { return mCMD; }

 protected:
  void OnStart() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  void OnRecieveData(const Message& message);

  SceneObject* waitingObject = nullptr;
  int mCMD = 0;
  double initTime = 0;
};

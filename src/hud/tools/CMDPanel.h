// Commands to the game server, for testers: typed, from a preset, or again from the history. They run on the
// server's command port; the two panels of CMDTools.h make theirs through this one.
#pragma once

#include <deque>

#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

class CMDBtnItem : public Component {
  COMPONENT(CMDBtnItem, Component, cmd, label, SendCMD)
 public:
  void Init(const std::string& newCmd, const std::string& text);

 private:
  void SendCMD();
  std::string cmd;
  Label* label = nullptr;
};

class CMDItem : public LoopGridItem<std::string> {
  COMPONENT(CMDItem, LoopGridItem<std::string>, cmdLabel, send, SendCMD)
 protected:
  void Show(const std::string& line) override;

 private:
  void SendCMD();
  Label* cmdLabel = nullptr;
  Button* send = nullptr;
  std::string text;
};

class CMDPanel : public BasePanel {
  COMPONENT(CMDPanel, BasePanel, cmdInput, btns, loopGrid, SubmitCMD, DOCMD)
 public:
  void OnShow(const Args& args) override;
  inline static int port = 8070;

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void SubmitCMD();
  void SendCMD(const Message& message);
  void DOCMD();  // goes to a quest: "quest,TYPE,ID"
  Routine Submit(std::string cmd, bool isBuff);
  void Note(std::string line);

  TextInput* cmdInput = nullptr;
  UIGrid_SLG* btns = nullptr;
  UILoopGrid* loopGrid = nullptr;
  std::deque<std::string> cmdRecordes{"这里是CMD记录···"};  // the newest first
  Ref<SceneObject> main;                                    // the chat's window, hidden meanwhile
  inline static std::string cmdTmp;                         // the last one sent
};

// The account's roles on all game servers, and the way to a new one. Another role is entered by a new login.
#pragma once

#include <memory>

#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/LoginMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

// A role, or the place for a new one.
class RoleManagerItem : public Component {
  COMPONENT(RoleManagerItem, Component, playerInfo, playerName, serverName, mainBuildLevel, generalPhoto,
            curPlayer, NewPlayer, createRoleInfo, ClickGameOject)
 public:
  void InitData(const pb::RoleCountOfServer* role);

 private:
  void ClickGameOject();

  SceneObject* playerInfo = nullptr;
  Label *playerName = nullptr, *serverName = nullptr, *mainBuildLevel = nullptr;
  GeneralPhoto* generalPhoto = nullptr;
  SceneObject* curPlayer = nullptr;  // marks who plays now
  SceneObject* NewPlayer = nullptr;
  Label* createRoleInfo = nullptr;

  std::optional<pb::RoleCountOfServer> mRole;
};

class RoleManagerPanel : public BasePanel {
  COMPONENT(RoleManagerPanel, BasePanel, IGrid_SLG)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RoleHandler(const Message& message);

  UIGrid_SLG* IGrid_SLG = nullptr;
};

// A game server on which a new role can be created.
class ServerListItem : public LoopGridItem<pb::SeverInfo> {
  COMPONENT(ServerListItem, LoopGridItem<pb::SeverInfo>, serverName, kingName, playerCount, AddNewRole)
 protected:
  void Show(const pb::SeverInfo& server) override;

 private:
  void AddNewRole();

  Label *serverName = nullptr, *kingName = nullptr;
  Label* playerCount = nullptr;  // of the account's roles there
  pb::SeverInfo mSerVer;
};

class ServerListPanel : public BasePanel {
  COMPONENT(ServerListPanel, BasePanel, IGrid_SLG, PGrid_SLG)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RoleHandler(const Message& message);

  UILoopGrid* IGrid_SLG = nullptr;  // all servers
  UILoopGrid* PGrid_SLG = nullptr;  // those that have a king
  std::vector<pb::SeverInfo> Severs, PlayerSevers;
};

// The developers' way in: an account by its name, and the servers to play on, picked from lists.
//
// Whoever shows the panel gets what was entered; choices are remembered at once. In development builds the
// list of game servers grows by those that the development service knows.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/TextInput.h"

// A server to choose.
class LoginServerItem : public Component {
  COMPONENT(LoginServerItem, Component, LabelName, LabelIp, toggle)
 public:
  void Show(const std::string& name, const std::string& ip);
  std::string ServerName() const { return LabelName->Text(); }

  Label *LabelName = nullptr, *LabelIp = nullptr;
  Toggle* toggle = nullptr;
};

class LoginPanel : public Component {
  COMPONENT(LoginPanel, Component, InputAccount, InputIp, InputServerId, Grid, itemTemplate, serverName,
            popChatServer, bundleServer, inputBundleServer, container, serverListTransList, BtnEnterClick,
            ClearDB, ClearCache, OnUserProfileClick)
 public:
  using Callback =
      std::function<void(const std::string& address, int port, const std::string& account, int server)>;
  void Show(Callback entered) { callback = std::move(entered); }

  void BtnEnterClick();
  void SetServer(const std::string& name);
  // The service that names the game server, instead of one by hand.
  void SetServerList(const std::string& name);
  void SetChatServer(const std::string& name);
  void SetBundleServer(const std::string& name);

  void ClearDB();     // the chats kept of the chosen server
  void ClearCache();  // all that the device remembers
  void OnUserProfileClick();

  bool IsOptional(std::string_view field) const override {
    return field == "popChatServer" || field == "bundleServer";
  }

 protected:
  void OnStart() override;

 private:
  struct Server {
    std::string name, ip;
    int id;
  };
  Routine FetchServers();
  void OnShow();
  void ShowGameServers();
  void ShowOtherServers();
  void Init();
  void AddServer(Server server);
  const Server* Find(const std::string& name) const;
  static void Choose(const std::vector<LoginServerItem*>& items, const std::string& name);

  TextInput *InputAccount = nullptr, *InputIp = nullptr, *InputServerId = nullptr;
  TextInput* inputBundleServer = nullptr;
  ::Grid* Grid = nullptr;
  LoginServerItem* itemTemplate = nullptr;
  Label* serverName = nullptr;
  DropDown *popChatServer = nullptr, *bundleServer = nullptr;
  SceneObject* container = nullptr;  // the choice of a game server by hand
  std::vector<LoginServerItem*> serverListTransList, gameServerListTransList;

  std::vector<Server> servers;
  std::string ServerName;
  Callback callback;
};

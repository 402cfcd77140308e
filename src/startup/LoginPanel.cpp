/*
 * Lets a server be chosen by hand and passes the address, port, account and server id to
 * `callback`. A development build first asks for the public servers; then OnShow adds the fixed
 * ones, builds the rows and has Init restore the saved choices. Each choice goes through a setter
 * that saves it and, for a game server, fills the input fields. Entering reads those fields and
 * not the choice, so what is typed over them counts.
 */
#include "startup/LoginPanel.h"

#include "core/settings/LocalDataManager.h"
#include "data/bundles/AssetLoader.h"
#include "engine/files/Files.h"
#include "engine/network/Http.h"
#include "engine/values/Log.h"
#include "sdk/SDKManager.h"
#include "startup/Game.h"

REGISTER_COMPONENT(LoginServerItem)
REGISTER_COMPONENT(LoginPanel)

namespace {

constexpr int kPort = 9939;  // of every game server
constexpr int kFirstPublicServer = 1001;
constexpr char kDevelopmentService[] = "http://dev.marchland.example";
constexpr char SERVER_LIST_IP[] = "list.marchland.example";
constexpr char TEST_SERVER_LIST_IP[] = "list-test.marchland.example:8080";

struct Address {
  const char *name, *address;
};
// The names are also what is saved as the choice. Once an entry is renamed, a choice saved under
// the old name is no longer restored.
constexpr Address kChatServers[] = {
    {"内网测试服", "chat.dev.marchland.example"},     {"Ann", "chat.ann.marchland.example"},
    {"外网测试1服", "chat-1.test.marchland.example"}, {"Release", "chat.marchland.example"},
    {"Release-test", "chat.test.marchland.example"},  {"Ben", "chat.ben.marchland.example"},
};
constexpr Address kServerLists[] = {
    {"无", ""},
    {"线上服ServerList", SERVER_LIST_IP},
    {"线上测试服ServerList", TEST_SERVER_LIST_IP},
};
constexpr Address kBundleServers[] = {
    {"线上CDN地址", "http://cdn.marchland.example/client/"},
    {"测试CDN地址(未启用)", "http://cdn.marchland.example/client_test/"},
    {"自定义", ""},
};

// An unknown name gives the same empty text as an entry without an address; IsKnown tells the two
// apart.
std::string AddressOf(std::span<const Address> known, const std::string& name) {
  auto found = std::ranges::find(known, name, &Address::name);
  return found == known.end() ? "" : found->address;
}

bool IsKnown(std::span<const Address> known, const std::string& name) {
  return std::ranges::find(known, name, &Address::name) != known.end();
}

std::string Saved(std::string_view key) {
  return LocalDataManager::GetCurString(key, "");
}

}  // namespace

void LoginServerItem::Show(const std::string& name, const std::string& ip) {
  LabelName->SetText(name);
  LabelIp->SetText(ip);
}

void LoginPanel::OnStart() {
  inputBundleServer->SetText("");
  if (Game::IsDev()) {
    StartRoutine(FetchServers());
  } else {
    OnShow();
  }
}

Routine LoginPanel::FetchServers() {
  HttpOptions options;
  options.timeout = std::chrono::seconds(10);
  HttpRequest request = HttpRequest::Get(
      Concat(kDevelopmentService, "/server/keshovDebug?uuid=developer&country=CN&language=2&appversion=1.1.3",
             "&pf=ANDROID&dLanguage=CN_zh&gemoId=developer"),
      options);
  while (!request.IsDone()) co_await NextFrame();
  // A failed request or an unreadable reply counts as an empty list, so the panel still comes up,
  // with the fixed servers alone.
  auto list = request.IsSuccess() ? FromJson<std::vector<S2CLoginInfo>>(request.Body()) : std::nullopt;
  for (const S2CLoginInfo& info : list.value_or(std::vector<S2CLoginInfo>())) {
    // Id 1000 is left out and 1001 is taken. An id that isn't a number counts as 0 and is left out
    // too.
    if (Text::Parse<int>(info.server_id).value_or(0) < kFirstPublicServer) continue;
    // Their zone is what a login calls the server's id.
    AddServer(
        {"线上" + info.server_zone + "服", info.server_ip, Text::Parse<int>(info.server_zone).value_or(0)});
  }
  OnShow();
}

// Names are unique and the first one stays. Fetched servers are added before the fixed ones, so a
// fetched zone 20, named "线上20服", keeps its own address over the fixed entry of that name.
void LoginPanel::AddServer(Server server) {
  if (!Find(server.name)) servers.push_back(std::move(server));
}

// Points into `servers`, so the result holds only until another server is added. Null when the
// name is unknown.
const LoginPanel::Server* LoginPanel::Find(const std::string& name) const {
  auto found = std::ranges::find(servers, name, &Server::name);
  return found == servers.end() ? nullptr : &*found;
}

void LoginPanel::OnShow() {
  AddServer({"内网测试1服", "game.dev.marchland.example", 1});
  AddServer({"QA服", "game.dev.marchland.example", 1});
  AddServer({"Ann", "game.ann.marchland.example", 2});
  AddServer({"Ben", "game.ben.marchland.example", 3});
  AddServer({"Cho", "game.ben.marchland.example", 8});
  AddServer({"线上20服", "game-20.marchland.example", 20});
  AddServer({"线上测试服", "game.test.marchland.example", 2000});
  AddServer({"IOS测试服", "game-ios.test.marchland.example", 3000});

  InputAccount->SetText(Saved("account"));
  int serverId = static_cast<int>(LocalDataManager::GetCurInt("serverID", 1));
  if (serverId == 0) serverId = 1;
  for (const Server& server : servers) {
    // The last match wins, since ids can be shared: 1 belongs to two fixed servers and gives
    // "QA服". Init puts a saved name in its place afterwards.
    if (server.id == serverId) ServerName = server.name;
  }
  serverName->SetText(ServerName);
  InputServerId->SetText(std::to_string(serverId));
  ShowGameServers();
  ShowOtherServers();
  Init();
}

void LoginPanel::ShowGameServers() {
  for (const Server& server : servers) {
    SceneObject* row = itemTemplate->object->Copy(Grid->object);
    row->SetActive(true);
    auto* item = row->Get<LoginServerItem>();
    item->Show(server.name, server.ip);
    item->toggle->SetValue(server.name == ServerName);
    // The name is captured by value, so the handler doesn't depend on the list's entry staying
    // where it is.
    item->toggle->onClick.Add(this, [this, name = server.name] { SetServer(name); });
    gameServerListTransList.push_back(item);
  }
  Grid->Reposition();
}

void LoginPanel::ShowOtherServers() {
  // The rows of this list are already in the panel, unlike those of the game servers, so the
  // shorter of the two sides sets how many are filled.
  for (size_t i = 0; i < std::min(std::size(kServerLists), serverListTransList.size()); ++i) {
    serverListTransList[i]->Show(kServerLists[i].name, kServerLists[i].address);
    serverListTransList[i]->toggle->onClick.Add(this, [this, i] { SetServerList(kServerLists[i].name); });
  }
  // A panel may lack either popup; its choice is then neither offered nor restored.
  if (popChatServer) {
    popChatServer->Clear();
    for (const Address& server : kChatServers) popChatServer->Add(server.name);
    popChatServer->onChange.Add(this, [this](const std::string& name) { SetChatServer(name); });
  }
  if (bundleServer) {
    bundleServer->Clear();
    for (const Address& server : kBundleServers) bundleServer->Add(server.name);
    bundleServer->onChange.Add(this, [this](const std::string& name) { SetBundleServer(name); });
  }
}

// The game server comes first: its setter writes its name to the label, which the server list's
// setter then replaces or keeps. The other way round, the list's name would be lost from the
// label.
void LoginPanel::Init() {
  if (std::string name = Saved("gameserver"); !name.empty()) {
    Choose(gameServerListTransList, name);
    SetServer(name);
  }
  if (std::string name = Saved("serverlist"); !name.empty()) {
    Choose(serverListTransList, name);
    SetServerList(name);
  }
  std::string chat = Saved("chatserver"), bundles = Saved("bundleServer");
  // Only names that are still offered go back into the popups.
  if (popChatServer && IsKnown(kChatServers, chat)) popChatServer->SetValue(chat);
  if (bundleServer && IsKnown(kBundleServers, bundles)) bundleServer->SetValue(bundles);
}

// Sets every toggle, so the rows of other names are switched off as well.
void LoginPanel::Choose(const std::vector<LoginServerItem*>& items, const std::string& name) {
  for (LoginServerItem* item : items) item->toggle->SetValue(item->ServerName() == name);
}

void LoginPanel::SetServer(const std::string& name) {
  const Server* server = Find(name);
  ServerName = name;
  serverName->SetText(name);
  // A name that isn't in the list, such as a saved one that was fetched in an earlier run, still
  // becomes the choice, but with id 0 and no address.
  InputServerId->SetText(std::to_string(server ? server->id : 0));
  InputIp->SetText(server ? server->ip : "");
  LocalDataManager::SetCurString("gameserver", name);
}

void LoginPanel::SetServerList(const std::string& name) {
  // "无" has no address and stands for a choice by hand: `container` is shown and the label names
  // the game server. An unknown name acts the same.
  const bool isByHand = AddressOf(kServerLists, name).empty();
  serverName->SetText(isByHand ? ServerName : name);
  container->SetActive(isByHand);
  LocalDataManager::SetCurString("serverlist", name);
}

void LoginPanel::SetChatServer(const std::string& name) {
  LocalDataManager::SetCurString("chatserver", name);
}

void LoginPanel::SetBundleServer(const std::string& name) {
  // "自定义" leaves the address empty, for the input field to supply on entering.
  AssetLoader::CDN_URL = AddressOf(kBundleServers, name);
  LocalDataManager::SetCurString("bundleServer", name);
}

void LoginPanel::BtnEnterClick() {
  const std::string account = InputAccount->Text(), address = InputIp->Text();
  // A typed address goes before the one from the popup. It is taken over even if the check below
  // then refuses to enter.
  if (!inputBundleServer->Text().empty()) AssetLoader::CDN_URL = inputBundleServer->Text();
  Log::Info("account::", account, "::", InputServerId->Text(), "::", AssetLoader::CDN_URL);
  const auto serverId = Text::Parse<int>(InputServerId->Text());
  // Without a numeric id and a real account nothing more happens and the panel stays. The
  // placeholder counts as no account.
  if (!serverId || account.empty() || account == InputAccount->placeholder) return;

  SetActive(false);
  // The stored AccountID is kept only for the same account on the same server. With "a" on 1
  // saved, entering "a" on 2 resets it to 0. The comparison values themselves aren't saved here.
  if (Saved("account") != account || LocalDataManager::GetCurInt("serverID") != *serverId) {
    LocalDataManager::SetCurInt("AccountID", 0);
  }
  object->Destroy();
  if (callback) callback(address, kPort, account, *serverId);
}

void LoginPanel::ClearDB() {
  // Goes by the id in the field, not by the chosen row: 20 deletes "server_20", and a text that
  // isn't a number deletes nothing.
  if (auto server = Text::Parse<int>(InputServerId->Text())) {
    Files::Delete(Files::PersistentFolder() / Concat("server_", *server));
  }
}

void LoginPanel::ClearCache() {
  LocalDataManager::ClearData();
}

void LoginPanel::OnUserProfileClick() {
  if (!SDKManager::IsDestroyed()) SDKManager::instance().SDKUserProfile();
}

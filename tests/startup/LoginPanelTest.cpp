/*
 * Opens the login panel from its layout, fills it in and checks what it hands to its callback,
 * what it clears and what a panel opened later still remembers.
 */
#include "startup/LoginPanel.h"

#include <gtest/gtest.h>

#include "core/settings/LocalDataManager.h"
#include "engine/files/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "tests/TestFolder.h"
#include "ui/UIManager.h"

TEST(LoginPanel, RemembersTheServerAndHandsOnWhatWasEntered) {
  // A leftover id, so that the 0 near the end shows it was cleared.
  LocalDataManager::SetCurInt("AccountID", 1001);
  auto open = [] {
    SceneObject* shown = Layout::Create("LoginPanel", UIManager::instance()._2DParent());
    FrameLoop::Step(0.01f);
    return shown->Get<LoginPanel>();
  };
  auto field = [](LoginPanel* panel, const char* name) {
    return panel->Class().Field(name)->read(*panel).As<TextInput>();
  };
  LoginPanel* panel = open();
  EXPECT_EQ(field(panel, "InputServerId")->Text(), "1");
  EXPECT_EQ(panel->Class().Field("serverName")->read(*panel).As<Label>()->Text(), "QA服");

  std::string entered;
  panel->Show([&](const std::string& address, int port, const std::string& account, int server) {
    // The address itself doesn't matter here, only that the chosen server has one.
    entered = Concat(address.empty() ? "" : "address", ' ', port, ' ', account, ' ', server);
  });
  panel->BtnEnterClick();  // without an account
  EXPECT_EQ(entered, "");
  panel->SetServer("线上测试服");
  field(panel, "InputAccount")->SetText("ann");
  Files::Write(TestFolder() / "server_2000/chat.db", "x");
  panel->ClearDB();
  EXPECT_FALSE(Files::Exists(TestFolder() / "server_2000"));
  panel->BtnEnterClick();
  EXPECT_EQ(entered, "address 9939 ann 2000");
  EXPECT_EQ(LocalDataManager::GetCurInt("AccountID"), 0);
  // The panel goes only with the next frame; the one opened after it shows the server that was
  // entered.
  FrameLoop::Step(0.01f);
  EXPECT_EQ(SceneObject::Find("LoginPanel"), nullptr);
  EXPECT_EQ(field(open(), "InputServerId")->Text(), "2000");
}

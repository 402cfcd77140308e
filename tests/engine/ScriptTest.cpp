#include "engine/script/Script.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/scene/Component.h"

namespace {

class Barracks : public Component {
  COMPONENT(Barracks, Component, count, title, next, Train, Fail)
 public:
  int64_t count = 0;
  std::string title;
  Ref<Barracks> next;
  int Train(int number) { return static_cast<int>(count += number); }
  void Fail() { throw std::runtime_error("no food"); }
};
REGISTER_COMPONENT(Barracks)

struct ScriptTest : testing::Test {
  std::map<std::string, std::string> modules;
  Script script{[this](const std::string& name) -> std::optional<std::string> {
    auto found = modules.find(name);
    return found == modules.end() ? std::nullopt : std::optional(found->second);
  }};
  Value Eval(const std::string& text) { return script.Run("return " + text, "test")[0]; }
  std::string ErrorOf(const std::string& text) {
    try {
      script.Run(text, "panel.lua");
    } catch (const ScriptError& error) {
      return error.what();
    }
    return "";
  }
};

}  // namespace

TEST_F(ScriptTest, ModulesComeFromTheOneLoaderAndLoadOnce) {
  modules["ui.login"] =
      "loads = (loads or 0) + 1; local M = {} function M.Add(a, b) return a + b, 'x' end return M";
  auto module = script.Run("require 'ui.login' return require 'ui.login'", "main")[0].Or(ScriptTable());
  EXPECT_EQ(Eval("loads").ToInt(), 1);
  Args results = module.Call("Add", {2, 40});
  EXPECT_EQ(results[0].Or<int32_t>(0), 42);
  EXPECT_EQ(results[1].ToText(), "x");
  EXPECT_TRUE(module.Call("Missing").empty());
  EXPECT_TRUE(script.Call("Update", {0.5f}).empty());
  EXPECT_NE(ErrorOf("require 'ui.none'").find("no script ui.none"), std::string::npos);
}

TEST_F(ScriptTest, NothingReachesTheDevice) {
  for (const char* name : {"io", "os.execute", "os.getenv", "os.remove", "dofile", "loadfile",
                           "package.loadlib", "string.dump", "debug.getregistry", "debug.getupvalue",
                           "package.searchers[3]", "getmetatable(Vector2(1, 2)) or nil"}) {
    EXPECT_TRUE(Eval(name).IsNone()) << name;
  }
  EXPECT_TRUE(Eval("load('\\27Lua', 'x', 'b')").IsNone());
  EXPECT_EQ(Eval("load('return 1 + 1')()").ToInt(), 2);
  EXPECT_THROW(script.Run("\x1bLua", "bytecode"), ScriptError);
}

TEST_F(ScriptTest, ErrorsReachTheCallerWithTheirTrace) {
  std::string error = ErrorOf("local function open()\n local x = nil + 1\nend\nopen()");
  EXPECT_NE(error.find("panel.lua:2:"), std::string::npos) << error;
  EXPECT_NE(error.find("stack traceback"), std::string::npos);
  EXPECT_NE(ErrorOf("x x").find("panel.lua:1:"), std::string::npos);
  EXPECT_EQ(Eval("1").ToInt(), 1) << "the environment goes on";
}

TEST_F(ScriptTest, ValuesCrossBothWays) {
  auto table = script.NewTable();
  table.Set(1, "a");
  table.Set(2, int64_t(9000000000));
  table.Set("list", Args{1.5, true});
  auto echo = Eval("function(t) return t end").Or(ScriptFunction());
  EXPECT_EQ(echo({table})[0].Or(ScriptTable()), table);
  EXPECT_EQ(table.Length(), 2);
  EXPECT_TRUE(table[2].Is<int64_t>());
  EXPECT_EQ(table["list"].Or(ScriptTable())[1].Or(0.0), 1.5);
  EXPECT_EQ(echo({Vector3(1, 2, 3)})[0].Or(Vector3()), Vector3(1, 2, 3));
  EXPECT_EQ(Eval("Vector3(1, 2, 3).y + Color(0, 0, 0).a").ToInt(), 3);

  script.Globals().Set("Send", script.Bind([&](const Args& args) -> Value {
    if (args.empty()) throw std::runtime_error("nothing to send");
    return args[0].ToInt() * 2;
  }));
  EXPECT_EQ(Eval("Send(21)").ToInt(), 42);
  EXPECT_EQ(Eval("select(2, pcall(Send))").ToText(), "nothing to send");
}

TEST_F(ScriptTest, ObjectsAreReachedThroughTheRegistry) {
  auto* barracks = SceneObject::Create("barracks")->Add<Barracks>();
  script.Run(R"(
    b = Find('Barracks')
    b.title = 'north'
    b.next = b
    total = b:Train(3) + b.next:Train(4)
    seen = {[b] = true}
  )",
             "test");
  EXPECT_EQ(barracks->count, 7);
  EXPECT_EQ(barracks->title, "north");
  EXPECT_EQ(Eval("total").ToInt(), 10);
  EXPECT_TRUE(Eval("seen[FindObject('barracks'):GetComponent('Barracks')]").ToBool());
  EXPECT_EQ(Eval("b").As<Barracks>(), barracks);

  EXPECT_NE(ErrorOf("b:Fail()").find("panel.lua:1: no food"), std::string::npos) << ErrorOf("b:Fail()");
  EXPECT_NE(ErrorOf("b.army = 1").find("no field \"army\""), std::string::npos);
  EXPECT_NE(ErrorOf("b.Train(3)").find("before the ':'"), std::string::npos);
  barracks->object->DestroyNow();
  EXPECT_FALSE(Eval("IsAlive(b)").ToBool());
  EXPECT_NE(ErrorOf("b:Train(1)"), "");
}

TEST(Script, ReferencesOutliveTheirEnvironmentHarmlessly) {
  ScriptFunction function;
  {
    Script script([](const std::string&) { return std::nullopt; });
    function = script.Run("return function() return 1 end", "test")[0].Or(ScriptFunction());
    EXPECT_EQ(function().size(), 1u);
  }
  EXPECT_FALSE(function);
  EXPECT_TRUE(function().empty());
}

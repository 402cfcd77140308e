/*
 * Runs Lua through a Script and checks what passes between it and C++: modules, values, errors,
 * components and plain classes. The fixture's loader looks a module up in a map when it is
 * required, so a test can fill the map after the environment exists. Eval returns the value of an
 * expression, and ErrorOf the message of a failing text, or an empty one if it ran through.
 * Components get in through COMPONENT and the registry, other types through SCRIPT_CLASS.
 */
#include "engine/script/Script.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/scene/Component.h"
#include "engine/script/ScriptClass.h"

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

// What the class registry doesn't know: a base without a class, an entity, a record.
struct Stock {
  int food = 5;
  int Eat(int amount) { return food -= amount; }
};
class Granary : public Component, public Stock {
  COMPONENT(Granary, Component)
};
REGISTER_COMPONENT(Granary)
struct House : Entity {
  int rooms = 2;
};
struct Order {
  enum Kind { Buy = 7 };
  int16_t Status = 0;
  std::string text;
  static std::string Tell(const Order& order, std::function<int(const Order&)> price) {
    return Concat(order.text, ' ', price(order));
  }
  static int Count(House& house) { return house.rooms; }
};
SCRIPT_CLASS(Granary, food, Eat)
SCRIPT_CLASS(House, rooms)
SCRIPT_CLASS(Order, Buy, Status, text, Tell, Count)

struct ScriptTest : testing::Test {
  std::map<std::string, std::string> modules;
  // Holds this, and modules is declared before it so that the map outlives the environment.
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
  // The chunk counts its own runs; a second require gives the module already loaded.
  modules["ui.login"] =
      "loads = (loads or 0) + 1; local M = {} function M.Add(a, b) return a + b, 'x' end return M";
  auto module = script.Run("require 'ui.login' return require 'ui.login'", "main")[0].Or(ScriptTable());
  EXPECT_EQ(Eval("loads").ToInt(), 1);
  Args results = module.Call("Add", {2, 40});
  EXPECT_EQ(results[0].Or<int32_t>(0), 42);
  EXPECT_EQ(results[1].ToText(), "x");
  // Calling what isn't there gives no results instead of an error.
  EXPECT_TRUE(module.Call("Missing").empty());
  EXPECT_TRUE(script.Call("Update", {0.5f}).empty());
  EXPECT_NE(ErrorOf("require 'ui.none'").find("no script ui.none"), std::string::npos);
}

TEST_F(ScriptTest, NothingReachesTheDevice) {
  // Each must come out as nil. Lua can answer false for a hidden metatable, which the last entry's
  // "or nil" levels out.
  for (const char* name : {"io", "os.execute", "os.getenv", "os.remove", "dofile", "loadfile",
                           "package.loadlib", "string.dump", "debug.getregistry", "debug.getupvalue",
                           "package.searchers[3]", "getmetatable(Vector2(1, 2)) or nil"}) {
    EXPECT_TRUE(Eval(name).IsNone()) << name;
  }
  // Byte 27 before "Lua" marks a precompiled chunk, which both load and Run refuse; source text
  // still loads.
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
  // Beyond 32 bits, and it must stay a whole number.
  table.Set(2, int64_t(9000000000));
  table.Set("list", Args{1.5, true});
  auto echo = Eval("function(t) return t end").Or(ScriptFunction());
  EXPECT_EQ(echo({table})[0].Or(ScriptTable()), table);
  // Only entries 1 and 2 count; "list" isn't part of the sequence.
  EXPECT_EQ(table.Length(), 2);
  EXPECT_TRUE(table[2].Is<int64_t>());
  EXPECT_EQ(table["list"].Or(ScriptTable())[1].Or(0.0), 1.5);
  EXPECT_EQ(echo({Vector3(1, 2, 3)})[0].Or(Vector3()), Vector3(1, 2, 3));
  EXPECT_EQ(Eval("Vector3(1, 2, 3).y + Color(0, 0, 0).a").ToInt(), 3);

  // What the function throws becomes a Lua error, which pcall hands over as its second result.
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
  // Train returns the new count: 3, then 7, as b.next is b itself.
  EXPECT_EQ(Eval("total").ToInt(), 10);
  // A component reached by another way must be the same table key.
  EXPECT_TRUE(Eval("seen[FindObject('barracks'):GetComponent('Barracks')]").ToBool());
  EXPECT_EQ(Eval("b").As<Barracks>(), barracks);

  EXPECT_NE(ErrorOf("b:Fail()").find("panel.lua:1: no food"), std::string::npos) << ErrorOf("b:Fail()");
  EXPECT_NE(ErrorOf("b.army = 1").find("no field \"army\""), std::string::npos);
  EXPECT_NE(ErrorOf("b.Train(3)").find("before the ':'"), std::string::npos);
  // The script's b outlives the object: IsAlive can still be asked about it, but calls on it fail.
  barracks->object->DestroyNow();
  EXPECT_FALSE(Eval("IsAlive(b)").ToBool());
  EXPECT_NE(ErrorOf("b:Train(1)"), "");
}

TEST_F(ScriptTest, ClassesOpenWhatTheyList) {
  House house;
  SceneObject::Create("granary")->Add<Granary>();
  // By pointer, so the script writes into this very house; the order goes in by value.
  script.Globals().Set("house", &house);
  script.Globals().Set("order", Order{-3, "wood"});
  EXPECT_EQ(Eval("Find('Granary'):Eat(Find('Granary').food - 1)").ToInt(), 1);
  EXPECT_EQ(Eval("order._Status + Order.Buy").ToInt(), 4) << "a protocol's name";
  script.Run("house.rooms = 4 order.text = 'iron'", "test");
  EXPECT_EQ(house.rooms, 4);
  // The Lua function becomes the std::function price: "iron" has 4 letters. A table can take the
  // place of an Order, and fields it leaves out keep their defaults, so Status is 0 below.
  EXPECT_EQ(Eval("Order.Tell(order, function(o) return #o.text end)").ToText(), "iron 4");
  EXPECT_EQ(Eval("Order.Tell({text = 'gold'}, function(o) return o.Status end)").ToText(), "gold 0");
  EXPECT_NE(ErrorOf("Order.Tell({price = 1})").find("no field \"price\""), std::string::npos);
  EXPECT_NE(ErrorOf("Order.Count(nil)").find("of another type"), std::string::npos);
  EXPECT_NE(ErrorOf("order.rooms = 1").find("no field \"rooms\""), std::string::npos);
}

TEST_F(ScriptTest, WhatNeverEndsIsEnded) {
  // Static, so it is put back at the end; otherwise later scripts would have 100 milliseconds too.
  Script::longestRun = std::chrono::milliseconds(100);
  // The inner pcall catches an error and the loop starts anew, so one error isn't enough to get
  // out. Three calls show that the limit holds each time.
  auto stubborn = Eval(R"(function()
    while true do pcall(function() while true do end end) end
  end)")
                      .Or(ScriptFunction());
  for (int i = 0; i < 3; ++i) EXPECT_THROW(stubborn(), ScriptError);
  EXPECT_NE(ErrorOf("coroutine.wrap(function() while true do end end)()").find("too long"),
            std::string::npos);
  // Long but finite work isn't cut off.
  EXPECT_EQ(Eval("(function() local n = 0 for i = 1, 1000000 do n = n + 1 end return n end)()").ToInt(),
            1000000);
  Script::longestRun = std::chrono::seconds(5);
}

TEST(Script, ReferencesOutliveTheirEnvironmentHarmlessly) {
  ScriptFunction function;
  {
    Script script([](const std::string&) { return std::nullopt; });
    // The end of the block takes the environment away; afterwards the function tests as false and
    // a call gives nothing.
    function = script.Run("return function() return 1 end", "test")[0].Or(ScriptFunction());
    EXPECT_EQ(function().size(), 1u);
  }
  EXPECT_FALSE(function);
  EXPECT_TRUE(function().empty());
}

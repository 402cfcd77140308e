// A row that tells of one buff: its icon, its name and what it gives.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class BuffCommon : public Component {
  COMPONENT(BuffCommon, Component, Icon, LabName, LabValue)
 public:
  void Init(int id, int64_t value);
  // With what the next level adds, each number in its colour ("6fca4b").
  void Init(int id, int64_t curValue, int64_t nextValue, const std::string& curColor,
            const std::string& nextColor);
  bool IsOptional(std::string_view field) const override { return field == "Icon"; }

 protected:
  void Show(const std::string& icon, const std::string& name, const std::string& value);
  void SetGray(bool isGray);

 private:
  Image* Icon = nullptr;
  Label* LabName = nullptr;
  Label* LabValue = nullptr;
};

// The same with the large icon.
class Effect_buffCommon : public BuffCommon {
  COMPONENT(Effect_buffCommon, BuffCommon)
 public:
  void InitEffect(int key, int64_t value);
};

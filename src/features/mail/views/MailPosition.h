// A place on the world map that a mail names. A tap goes there.
#pragma once

#include "engine/widgets/Label.h"

class MailPosition : public Component {
  COMPONENT(MailPosition, Component, label, OnClickPosition)
 public:
  void Show(int newX, int newY, int newServerId = 0, bool newIsCity = false);
  void OnClickPosition();

 private:
  Label* label = nullptr;
  int x = 0, y = 0, serverId = 0;
  bool isCity = false;
};

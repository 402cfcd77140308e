// The badge of a lord's office in the kingdom. A tap tells of the office and of him.
#pragma once

#include "engine/widgets/Button.h"
#include "proto/GeneralMsg.pb.h"

class GeneralOffice : public Component {
  COMPONENT(GeneralOffice, Component, IconMyOfficial, BtnMyOfficialClick)
 public:
  // Hidden when there is no such office.
  void Show(int office, const pb::SimpleUserProfileResp& holder);

 private:
  void BtnMyOfficialClick();

  Image* IconMyOfficial = nullptr;
  int shown = 0;
  pb::SimpleUserProfileResp lord;
};

// Describes a panel: its layout, where it hangs, what lies behind it and how it is closed.
#pragma once

#include <string>

#include "engine/scene/Ref.h"

class BaseUI;

enum class UIType { _2D, _3D };
enum class UIPopType { None, Window, FullScreen };
// Depth layers, from the main screen up.
enum class UILayType { Main, GAME, CHAT, LOG, SCENE, NET, NETCONFIRM, BACKCONFIRM };

struct UIDataInfo {
  UIDataInfo() = default;
  UIDataInfo(std::string uIName, bool canback, UIType uIType = UIType::_2D)
      : uIName(std::move(uIName)), uIType(uIType), canback(canback) {}

  std::string uIName;  // of its layout
  UIType uIType = UIType::_2D;
  UILayType UI_LayType = UILayType::GAME;
  bool CanDragMap = false;  // the city and world maps can be dragged while it is shown
  // Empty: none; "uibg_blur": the blurred screen; "common": a dark cover; else a texture.
  std::string backPNGName;
  UIPopType popType = UIPopType::None;
  bool canDestory = true;  // else closing only hides it
  bool alwaysExist = false;
  bool staysInScene = false;  // a change of scenes doesn't concern it
  bool hasMusic = false;      // of its own; the city's goes on when it closes
  bool forMembers = false;    // of an alliance: it goes when the player has none any more
  bool backCloseUI = true;    // a tap on the background closes it
  bool canback = false;       // the back key closes it
  Ref<BaseUI> parentUI;
  int Exclusive = 0;  // panels that share a key above 0 are shown one after another

  // Devices with little memory keep no hidden panels.
  bool CanDestory() const { return canDestory || clearMemory; }
  inline static bool clearMemory = false;
};

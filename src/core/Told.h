// A message that carries something names its type, and a wrong one doesn't compile:
//
//   static constexpr Told<UIDataInfo*> MSG_OPENUI{"MSG_OPENUI"};
//
//   MsgDef::MSG_OPENUI.Send(&info);
//
//   void ChatFrame::OnOtherUIOpen(const Message& message) {
//     const UIDataInfo* opened = MsgDef::MSG_OPENUI.In(message);
//
// A row of a table is Told<ARowOf<ConfEquipment>>. Listening is as for all messages. Scripts send what they
// like, so that a listener may find nothing.
#pragma once

#include "engine/scene/Dispatcher.h"

template<class Data>
struct Told : std::string_view {
  using Carried = Data;
  constexpr explicit Told(std::string_view type) : std::string_view(type) {}

  // Delays are those of the dispatcher.
  void Send(Data data, float delay = 0) const { Dispatcher::Send(*this, Value(std::move(data)), delay); }

  // Numbers, texts and pointers come as they are: 0, "" and null where there is nothing. Anything else comes
  // as a pointer to it.
  auto In(const Message& message) const {
    const Value& data = message.data;
    if constexpr (std::is_same_v<Data, std::string>) {
      return data.ToText();
    } else if constexpr (std::is_same_v<Data, bool>) {
      return data.ToBool();
    } else if constexpr (std::is_integral_v<Data> || std::is_enum_v<Data>) {
      return static_cast<Data>(data.ToInt());
    } else if constexpr (!std::is_pointer_v<Data>) {
      return data.As<Data>();
    } else if constexpr (std::is_base_of_v<Entity, std::remove_pointer_t<Data>>) {
      return data.As<std::remove_pointer_t<Data>>();
    } else {
      return data.Or<Data>(nullptr);
    }
  }
};

template<class Table>
struct ARowOf;

// The table itself need not be known where the message is named.
template<class Table>
struct Told<ARowOf<Table>> : std::string_view {
  constexpr explicit Told(std::string_view type) : std::string_view(type) {}

  template<class T = Table>
  void Send(const typename T::Item* row) const {
    Dispatcher::Send(*this, row);
  }
  template<class T = Table>
  const typename T::Item* In(const Message& message) const {
    return message.data.Or<const typename T::Item*>(nullptr);
  }
};

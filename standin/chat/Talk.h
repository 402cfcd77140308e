// What is said in the kingdom, in the player's alliance and between him and others, and who they are to him.
// All of it is kept with the player.
#pragma once

#include <optional>
#include <string>

#include "proto/AllianceMsg.pb.h"
#include "proto/ChatMsg.pb.h"
#include "standin/Player.h"

class Talk {
 public:
  enum Channel { World = 1, Alliance = 2, Private = 3 };
  enum Relation { Nobody, AskedPlayer, Friend, Member, Blocked, AskedByPlayer };
  using Lines = google::protobuf::RepeatedPtrField<pb::ChatInfo>;
  using Person = pb::AllianceMemberInfo;

  static Lines& Of(Player& player, Channel channel);  // the oldest first
  // Gives a line its number and time, and keeps it.
  static pb::ChatInfo& Keep(Player& player, Channel channel, pb::ChatInfo line);
  // The same, and the client hears it.
  static void Tell(Player& player, Channel channel, pb::ChatInfo line);
  static pb::ChatInfo By(Player& player, const Person& speaker, Channel channel, std::string text);

  // Whoever lives near, and his alliance (0: none).
  struct Neighbour {
    Person person;
    int alliance = 0;
    std::string tag{};
  };
  static std::vector<Neighbour> Neighbours(Player& player);
  static std::optional<Neighbour> Find(Player& player, int64_t uid);

  static Relation RelationTo(Player& player, int64_t uid);
  static void SetRelation(Player& player, int64_t uid, Relation relation);
  static pb::ChatPlayerInfo Describe(Player& player, const Neighbour& neighbour, Relation relation);

  // Somebody is going to say this after so many seconds.
  static void SayLater(Player& player, Channel channel, pb::ChatInfo line, int seconds);
  static bool IsOnline(Player& player);  // the player, in the chat
};

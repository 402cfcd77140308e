// Bad luck with the network: lost connections, answers that are late, cut off, refused, told twice or never
// told, another device that logs in. In between it is asked whether both ends still agree.
#pragma once

class Trouble {
 public:
  static void Begin(bool isServerMad);
  static void Act();  // every now and then

  // Logs in anew when all is quiet, and compares what the client holds of the player before and after.
  static void Compare();
  static bool LogInAnew();         // after a break; false when it doesn't come to that
  static bool IsQuiet();           // nothing is asked
  static bool IsDeed(int opcode);  // of the player, and not of the client by itself
  // Until all is quiet for a while, whatever has to be answered for that.
  static bool Settle(double seconds);

  inline static int lostDeeds = 0;  // done by the server, and their answers lost with their connections
};

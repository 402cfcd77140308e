// Random texts.
#pragma once

#include <string>
#include <string_view>

class GameUtils {
 public:
  // The client's own id of a purchase: the player, the server's time and six random letters or digits. Nobody
  // can guess the next one.
  static std::string CreateRandomPurchaseId(std::string_view userId);
  // Drawn evenly from the custom characters and from each set asked for; empty when there are none.
  static std::string GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe,
                                     std::string_view custom);
};

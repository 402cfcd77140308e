// A server out of its mind: any of its messages, empty, spoilt or made up, with absurd numbers and texts.
#pragma once

class Nonsense {
 public:
  static void Begin();  // learns what the server says while it is sane
  static void Tell();
};

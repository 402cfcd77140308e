// What players have written, such as names and messages, as part of a text with markup.
//
//   label->SetText(Concat("[FFFFFF]", AsWritten(name), "[-]"));
//
// The game's own emoji ("[#007]") stay. A label that shows nothing else has markup="false" instead.
#pragma once

#include <string>
#include <string_view>

// Its brackets begin no tag, and letters that are read leftwards leave the order of what stands around them.
std::string AsWritten(std::string_view text);

// A pin in a colour for each kind of bookmark, as the list and the map's buttons name them.
#include "engine/theme/signs/SignShapes.h"

namespace {

using namespace sign;

void Pin(SignBrush& b, const SignColor& color) {
  b.Piece((Dot(0, 6, 13) | Area({{-12, 2}, {12, 2}, {0, -20}})) - Dot(0, 6, 5), color);
}
void Marked(SignBrush& b) {
  Pin(b, kBlue);
}
void Friend(SignBrush& b) {
  Pin(b, kGreen);
}
void Enemy(SignBrush& b) {
  Pin(b, kRed);
}

const ThemeIcons::Sign kSigns[] = {
    {"blueIcon", "", Marked}, {"coordinateIcon", "", Friend}, {"redIcon", "", Enemy},
    {"sign_own", "", Marked}, {"sign_others", "", Friend},    {"sign_friend", "", Enemy},
};
const bool kAreAdded = ThemeIcons::Add(kSigns);

}  // namespace

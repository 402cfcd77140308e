// A place in a ranking: a medal for the first three, the number of any other. Who has none is too far behind
// to be listed, "999+", or has done nothing for it yet, "-".
#pragma once

class Image;
class Label;

void ShowRank(Image& medal, Label& number, int rank, bool hasPoints = true);

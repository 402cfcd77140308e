// A place in a ranking: a medal for the first three, the number of any other. "999+" for who has none.
#pragma once

class Image;
class Label;

void ShowRank(Image& medal, Label& number, int rank);

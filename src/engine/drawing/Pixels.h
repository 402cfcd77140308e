// Rows of premultiplied pixels, several at a time: the inner loops of drawing on the processor.
#pragma once

#include <cstdint>
#include <cstring>

namespace pixels {

typedef uint8_t Bytes __attribute__((vector_size(16)));   // four pixels
typedef uint16_t Words __attribute__((vector_size(16)));  // two pixels, a word a channel
typedef uint32_t Longs __attribute__((vector_size(16)));  // four pixels
typedef int32_t Ints __attribute__((vector_size(16)));
typedef uint64_t Pairs __attribute__((vector_size(16)));
typedef float Floats __attribute__((vector_size(16)));

template<class Vector, class T>
inline Vector Load(const T* from) {
  Vector result;
  std::memcpy(&result, from, sizeof result);
  return result;
}
template<class Vector, class T>
inline void Store(T* to, Vector value) {
  std::memcpy(to, &value, sizeof value);
}

inline Words LowHalf(Bytes v) {
  Bytes zero{};
  return (Words)__builtin_shufflevector(v, zero, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23);
}
inline Words HighHalf(Bytes v) {
  Bytes zero{};
  return (Words)__builtin_shufflevector(v, zero, 8, 24, 9, 25, 10, 26, 11, 27, 12, 28, 13, 29, 14, 30, 15,
                                        31);
}
inline Bytes Pack(Words low, Words high) {
  return __builtin_shufflevector((Bytes)low, (Bytes)high, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26,
                                 28, 30);
}
inline Words AlphaOf(Words v) {
  return __builtin_shufflevector(v, v, 3, 3, 3, 3, 7, 7, 7, 7);
}

// What is left of the pixels below: 256 under nothing, 0 under full colour. Rounded, not cut, so that
// anything laid over an opaque pixel leaves it opaque.
inline Words Rest(Words source) {
  Words alpha = AlphaOf(source);
  return 256 - (alpha + (alpha >> 7));
}
inline Words Dim(Words below, Words rest) {
  return (below * rest + 128) >> 8;
}
inline Bytes Over(Bytes source, Bytes below) {
  Words low = Rest(LowHalf(source)), high = Rest(HighHalf(source));
  return source + Pack(Dim(LowHalf(below), low), Dim(HighHalf(below), high));
}
inline uint32_t Over(uint32_t source, uint32_t below) {
  uint32_t alpha = source >> 24, rest = 256 - (alpha + (alpha >> 7));
  uint32_t even = ((below & 0xff00ff) * rest + 0x800080) >> 8 & 0xff00ff;
  uint32_t odd = ((below >> 8 & 0xff00ff) * rest + 0x800080) & 0xff00ff00;
  return source + (even | odd);
}
inline uint32_t Times(uint32_t pixel, uint32_t color) {
  uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    uint32_t factor = color >> shift & 255;
    result |= ((pixel >> shift & 255) * (factor + (factor >> 7)) >> 8) << shift;
  }
  return result;
}

// Lays four pixels over others.
inline void BlendFour(uint32_t* to, Longs four) {
  const auto halves = (Pairs)four;
  if ((halves[0] | halves[1]) == 0) return;
  if ((halves[0] & halves[1] & 0xff000000ff000000u) == 0xff000000ff000000u) {
    Store(to, four);
  } else {
    Store(to, Over((Bytes)four, Load<Bytes>(to)));
  }
}
// Lays a row over another.
inline void BlendRow(uint32_t* to, const uint32_t* source, int count) {
  int i = 0;
  for (; i + 4 <= count; i += 4) BlendFour(to + i, Load<Longs>(source + i));
  for (; i < count; ++i) to[i] = Over(source[i], to[i]);
}

// One colour over a row.
inline void FillRow(uint32_t* to, uint32_t color, int count) {
  if (color >> 24 == 255) {
    Longs four = Longs{} + color;
    int i = 0;
    for (; i + 4 <= count; i += 4) Store(to + i, four);
    for (; i < count; ++i) to[i] = color;
    return;
  }
  if (color == 0) return;
  Bytes source = (Bytes)(Longs{} + color);
  Words rest = Rest(LowHalf(source));
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    Bytes below = Load<Bytes>(to + i);
    Store(to + i, source + Pack(Dim(LowHalf(below), rest), Dim(HighHalf(below), rest)));
  }
  for (; i < count; ++i) to[i] = Over(color, to[i]);
}

// Each pixel of a row times one colour.
inline void TintRow(uint32_t* to, const uint32_t* source, uint32_t color, int count) {
  Words factor = LowHalf((Bytes)(Longs{} + color));
  factor += factor >> 7;
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    Bytes four = Load<Bytes>(source + i);
    Store(to + i, Pack((LowHalf(four) * factor) >> 8, (HighHalf(four) * factor) >> 8));
  }
  for (; i < count; ++i) to[i] = Times(source[i], color);
}

// Each pixel of a row times the one of another.
inline void TintRow(uint32_t* row, const uint32_t* colors, int count) {
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    Bytes four = Load<Bytes>(row + i), factors = Load<Bytes>(colors + i);
    Words low = LowHalf(factors), high = HighHalf(factors);
    Store(row + i,
          Pack((LowHalf(four) * (low + (low >> 7))) >> 8, (HighHalf(four) * (high + (high >> 7))) >> 8));
  }
  for (; i < count; ++i) row[i] = Times(row[i], colors[i]);
}

// A row with less of its colour: what isn't kept, out of 256, becomes grey, a warm one as beside parchment
// and wood a plain one looks blue.
inline Words Fade(Words two, uint16_t kept) {
  constexpr uint16_t kAll = 0xffff;
  constexpr Words kShares{54, 183, 19, 0, 54, 183, 19, 0}, kAlphas{0, 0, 0, kAll, 0, 0, 0, kAll},
      kWarmth{256, 246, 224, 0, 256, 246, 224, 0};
  Words grey = two * kShares;
  grey += __builtin_shufflevector(grey, grey, 1, 0, 3, 2, 5, 4, 7, 6);
  grey += __builtin_shufflevector(grey, grey, 2, 3, 0, 1, 6, 7, 4, 5);
  grey = ((grey >> 8) * kWarmth) >> 8;
  const Words mixed = (two * kept + grey * static_cast<uint16_t>(256 - kept)) >> 8;
  return (two & kAlphas) | (mixed & ~kAlphas);
}
inline void FadeRow(uint32_t* to, const uint32_t* source, uint16_t kept, int count) {
  auto fade = [kept](Bytes four) { return Pack(Fade(LowHalf(four), kept), Fade(HighHalf(four), kept)); };
  int i = 0;
  for (; i + 4 <= count; i += 4) Store(to + i, fade(Load<Bytes>(source + i)));
  for (; i < count; ++i) to[i] = ((Longs)fade((Bytes)(Longs{} + source[i])))[0];
}

// How much two pixels next to each other count; the share of the right one is 0 to 255.
inline Words SharesOf(uint32_t right) {
  return (Words)(Pairs{(256 - right) * 0x0001000100010001u, right * 0x0001000100010001u});
}
// Two pairs of pixels that have been multiplied by their shares become two pixels.
inline Words AddPairs(Words first, Words second) {
  const auto a = (Pairs)first, b = (Pairs)second;
  return ((Words)__builtin_shufflevector(a, b, 0, 2) + (Words)__builtin_shufflevector(a, b, 1, 3)) >> 8;
}
inline uint32_t MixPair(Words pair, uint32_t right) {
  pair *= SharesOf(right);
  pair = AddPairs(pair, pair);
  return ((Longs)Pack(pair, pair))[0];
}
inline Words LoadPair(const uint32_t* from) {
  return LowHalf((Bytes)Pairs{Load<uint64_t>(from), 0});
}
inline Words MixRows(Words upper, Words lower, uint32_t below) {
  return ((upper << 8) + (lower - upper) * static_cast<uint16_t>(below)) >> 8;  // no sum is beyond a word
}

// What a pixel is mixed from: two texels of a line and the two below them. The shares are 0 to 255.
struct Around {
  const uint32_t *upper, *lower;
  uint32_t below;
  Words shares;  // of the left and the right ones
};
inline uint32_t MixAround(const Around& around) {
  const Words pair = MixRows(LoadPair(around.upper), LoadPair(around.lower), around.below) * around.shares;
  const Words sum = AddPairs(pair, pair);
  return ((Longs)Pack(sum, sum))[0];
}
inline Longs MixAround(const Around& a, const Around& b, const Around& c, const Around& d) {
  auto load = [](const uint32_t* first, const uint32_t* second) {
    return Pairs{Load<uint64_t>(first), Load<uint64_t>(second)};
  };
  const Pairs upperAB = load(a.upper, b.upper), upperCD = load(c.upper, d.upper),
              lowerAB = load(a.lower, b.lower), lowerCD = load(c.lower, d.lower);
  const Pairs all = upperAB | upperCD | lowerAB | lowerCD;
  if ((all[0] | all[1]) == 0) return Longs{};  // as often around a figure
  auto low = [](Pairs upper, Pairs lower, const Around& at) {
    return MixRows(LowHalf((Bytes)upper), LowHalf((Bytes)lower), at.below) * at.shares;
  };
  auto high = [](Pairs upper, Pairs lower, const Around& at) {
    return MixRows(HighHalf((Bytes)upper), HighHalf((Bytes)lower), at.below) * at.shares;
  };
  return (Longs)Pack(AddPairs(low(upperAB, lowerAB, a), high(upperAB, lowerAB, b)),
                     AddPairs(low(upperCD, lowerCD, c), high(upperCD, lowerCD, d)));
}

}  // namespace pixels

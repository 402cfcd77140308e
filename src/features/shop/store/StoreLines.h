// Most pages of the store are lists of lines: a picture, what it brings, how long it lasts, and a button.
//
//   std::vector<StoreLine> PurchaseGold::Lines() const {
//     return Of(Gold, [](const pb::ExchangeMsg& pack, StoreLine& line) { ... });
//   }
//
// The layout of such a page is a <UILoopGrid field="list"> of <StoreRowView>, with what else it has around
// it.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "features/shop/store/PurchasePages.h"
#include "features/shop/store/StoreOffer.h"
#include "player/widgets/ShowGoods.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TimeCompent.h"

struct StoreLine {
  enum Kind { Told, Buying, Claiming };

  int id = 0;
  std::string picture = {}, tag = {};  // the tag stands on the picture
  std::string title = {}, note = {};
  int gold = 0;
  sintint goods = {};           // besides the gold
  sintint forSubscribers = {};  // and what only they get
  int endTime = 0;              // 0: none
  Kind kind = Told;
  std::string button = {};  // its text, or what stands in its place
  bool canTap = true;
  std::function<void()> tap = nullptr;
  std::function<void()> details = nullptr;  // a tap on the picture

  void Buy(const std::string& text, std::function<void()> action) { Set(Buying, text, std::move(action)); }
  void Claim(const std::string& text, std::function<void()> action) {
    Set(Claiming, text, std::move(action));
  }
  void Tell(const std::string& text) { Set(Told, text, nullptr); }

 private:
  void Set(Kind newKind, const std::string& text, std::function<void()> action) {
    kind = newKind;
    button = text;
    tap = std::move(action);
  }
};

class StoreRow : public LoopGridItem<StoreLine> {
  COMPONENT(StoreRow, LoopGridItem<StoreLine>, frame, picture, tag, labTag, labTitle, labNote, gold, labGold,
            goods, subscribers, subscriberGoods, left, btnBuy, labBuy, btnClaim, labClaim, labTold, Tap,
            Details, AskForOffers)
 public:
  static int KeyOf(const StoreLine& line) { return line.id; }
  void Show(const StoreLine& newLine) override;
  bool IsOptional(std::string_view) const override { return true; }

 private:
  void Tap() {
    if (line.tap) line.tap();
  }
  void Details() {
    if (line.details) line.details();
  }
  void AskForOffers() { UserPurchase::instance().GetPurchaseData(); }

  StoreLine line;
  SceneObject *frame = nullptr, *tag = nullptr, *gold = nullptr;
  Image* picture = nullptr;
  Label *labTag = nullptr, *labTitle = nullptr, *labNote = nullptr, *labGold = nullptr;
  UIGrid_SLG *goods = nullptr, *subscriberGoods = nullptr;
  SceneObject* subscribers = nullptr;  // with their goods
  TimeCompent* left = nullptr;
  Button *btnBuy = nullptr, *btnClaim = nullptr;
  Label *labBuy = nullptr, *labClaim = nullptr, *labTold = nullptr;
};

class StoreListPage : public PurchaseDetailPanel {
  COMPONENT(StoreListPage, PurchaseDetailPanel, list, left)
 public:
  void Show(int id) override;  // from its start, or from the first line with something to claim

 protected:
  StoreListPage() = default;
  void OnCreate() override;
  virtual std::vector<StoreLine> Lines() const = 0;
  virtual int EndTime() const { return 0; }  // of the whole page
  virtual void ShowHeader() {}
  void MoveTo(int id);
  void Refresh();
  // A line for each pack of a type that a table knows, with what its offer says. `finish` tells the rest.
  static std::vector<StoreLine> Of(
      PurchaseType type, const std::function<void(const pb::ExchangeMsg&, StoreLine&)>& finish = nullptr);
  static void SortById(std::vector<StoreLine>& lines) { std::ranges::sort(lines, {}, &StoreLine::id); }

 private:
  std::vector<StoreLine> lines;
  UILoopGrid* list = nullptr;
  TimeCompent* left = nullptr;
};

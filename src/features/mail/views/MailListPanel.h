// Mails that are listed as one: a card for each, the newest first.
//
// A class of cards says how high one is for a mail; 0 leaves it out.
//
//   static int HeightOf(const UserMailMsg& mail);
#pragma once

#include "features/mail/views/MailInfoBase.h"
#include "ui/lists/UILoopGrid.h"

struct MailCardRow : ILoopGridItem {
  MailPtr mail;
};

template<class Card>
class MailListPanel : public MailInfoBase {
  COMPONENT_TEMPLATE(MailListPanel, MailInfoBase, loopGrid)
 public:
  void Show() override {
    const bool isFirst = cards.empty();
    cards.clear();
    for (const MailPtr& mail : userMailList) {
      MailCardRow card;
      card.Height = Card::HeightOf(*mail);
      card.mail = mail;
      if (card.Height > 0) cards.push_back(std::move(card));
    }
    isFirst ? loopGrid->template CreateScrollView<Card>(&cards) : loopGrid->RefreshData();
  }

 private:
  UILoopGrid* loopGrid = nullptr;
  std::vector<MailCardRow> cards;
};

class MailCard : public LoopGridItem<MailCardRow> {
  COMPONENT(MailCard, LoopGridItem<MailCardRow>, card)
 public:
  static int64_t KeyOf(const MailCardRow& row) { return row.mail->id; }

 protected:
  static constexpr int kGap = 8;  // between two cards
  void Show(const MailCardRow& row) final {
    card->SetHeight(row.Height - kGap);
    Show(*row.mail);
  }
  virtual void Show(const UserMailMsg& mail) = 0;

 private:
  Widget* card = nullptr;  // its frame with all that is in it
};

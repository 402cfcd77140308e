#include "ui/WidgetPage.h"

REGISTER_COMPONENT(WidgetPage)

void WidgetPage::OnShow(const Args&) {
  for (const char* text : {"Castle", "城堡", "Замок"}) choice->Add(text);
}

void WidgetPage::OnButton(const std::string& name) {
  status->SetText(Concat("[f6dea0]", name, "[-] tapped, ", ++taps, " taps so far"));
}

void WidgetPage::OnToggle() {
  status->SetText("Toggled");
}

void WidgetPage::OnSlide() {
  status->SetText("Slid");
}

/*
 * Joins the outside services in one process: the web services tell the client where the others
 * are, while the command port and the phone's purchases both act on the game server's player.
 * Start takes over the phone channel and opens the ports; the destructor lets go of the channel
 * before the members go.
 */
#include "standin/Standin.h"

#include "engine/values/Log.h"
#include "standin/Commands.h"
#include "standin/Payment.h"
#include "standin/WebServices.h"

namespace {

WebAddresses AddressesOf(Standin& standin) {
  auto either = [](const std::string& real, const Server& own) {
    return real.empty() ? own.Address() : real;
  };
  // The constructor asks for these functions before account, info and bundles exist, so an address
  // may be read only when a request comes.
  return {.account = [&] { return standin.account.Address(); },
          .info = [&, either] { return either(standin.elsewhere.info, standin.info); },
          .bundles = [&, either] { return either(standin.elsewhere.bundles, standin.bundles); },
          .game = [&, either] { return either(standin.elsewhere.game, standin.game); }};
}

}  // namespace

Standin::Standin(const std::filesystem::path& bundleFolder, const std::filesystem::path& player,
                 PhoneSdk::Deliver deliver)
    : game(player),
      account("account service", AccountRoutes(AddressesOf(*this))),
      info("server information", InfoRoutes(AddressesOf(*this))),
      bundles("bundle server", BundleRoutes(bundleFolder)),
      commands("command port", CommandRoutes([this](const std::string& command) {
                 return game.WithPlayer([&](Player& player) { return Command::Run(player, command); });
               })),
      phone(std::move(deliver)) {
  if (!player.empty()) phone.KeepIn(player.string() + ".phone");
  phone.onPaid = [this](const PhoneSdk::Json& purchase) {
    // The amount comes as text: "0.99" is paid as 0.99, a missing one as 0.
    std::string price = purchase.value("amount", "0");
    game.WithPlayer([&](Player& player) {
      FinishPayment(player, purchase.value("orderInfo", ""), std::strtod(price.c_str(), nullptr));
    });
  };
}

Standin::~Standin() {
  // The channel's function holds this, so it has to go while phone still exists.
  PhoneChannel::Connect({});
}

void Standin::Start(uint16_t commandPort) {
  PhoneChannel::Connect([this](const std::string& object, const std::string& method,
                               const std::string& text) { phone.Call(object, method, text); });
  game.Start();
  info.Start();
  bundles.Start();
  account.Start();
  // A taken port makes Start throw; the second call takes any free one.
  try {
    commands.Start(commandPort);
  } catch (const std::exception& error) {
    Log::Warning("port ", commandPort, " is taken, so commands have another one: ", error.what());
    commands.Start();
  }
}

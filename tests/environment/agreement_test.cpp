/*
 * Checks when the agreement dialog appears and where the user's answer goes. ask puts a user
 * without acceptance on the host, starts the user manager and returns the dialog, or null if
 * another window or none is on top. The tests then press its buttons and read the host's notes or
 * the last HTTP request.
 */
#include "environment/agreement/eula_dialog.h"
#include "environment/fixture.h"
#include "live/contracts/iaccepts_eula.h"
#include "runtime/settings/settings.h"

namespace sarvik {
namespace {

class Agreement : public EnvironmentTest {
 protected:
  // The name is static and would otherwise carry over into later tests.
  ~Agreement() override { SarvikSettings::sarvikName = "Sarvik"; }

  EULADialog* ask(const QString& product) {
    SarvikSettings::sarvikName = product;
    host->user->setHost("host");
    host->user->setEulaAccepted(false);
    users.start();
    Frames::instance().run();
    return const_cast<EULADialog*>(dynamic_cast<const EULADialog*>(PopUps::topmostModal()));
  }
};

TEST_F(Agreement, IsStoredWithTheUser) {
  EULADialog* dialog = ask("Sarvik");
  ASSERT_TRUE(dialog);
  EXPECT_EQ(QSizeF(dialog->width(), dialog->height()), QSizeF(800, 600));
  // Emptied so that the count below covers the press alone.
  host->notes.clear();
  press("I Agree");
  EXPECT_EQ(PopUps::topmostModal(), nullptr);
  ASSERT_EQ(host->notes.size(), 1);
  EXPECT_TRUE(host->notes[0].contains("<eulaAccepted>true</eulaAccepted>"));
  users.start();
  EXPECT_EQ(PopUps::topmostModal(), nullptr);
}

TEST_F(Agreement, WhoeverRefusesGetsBackToTheLogin) {
  for (const auto& [product, button, address] : {std::tuple("Orvalt", "Logout", "http://host/logout"),
                                                 std::tuple("Nuvrett", "Quit", "http://host/")}) {
    EULADialog* dialog = ask(product);
    ASSERT_TRUE(dialog);
    press(button);
    EXPECT_EQ(http.last().request.address, address);
    EXPECT_TRUE(PopUps::topmostModal()) << "he can still think better of it";
    // The window stays open until the logout address has answered, even with an empty text.
    http.last().answer("");
    EXPECT_EQ(PopUps::topmostModal(), nullptr);
  }
}

// A host that notes the acceptance itself.
class NotingHost : public Host, public IAcceptsEula {
 public:
  using Host::Host;
  void acceptEula() override { notes += "accepted"; }
};

TEST_F(Agreement, IsToldToHostsThatNoteItThemselves) {
  host = make<NotingHost>("host");
  EULADialog* dialog = ask("Nuvrett");
  ASSERT_TRUE(dialog);
  press("I Agree");
  // putUser would have added a later note, so the user was not stored as well.
  EXPECT_EQ(host->notes.last(), "accepted");
  EXPECT_TRUE(users.currentUser()->eulaAccepted());
}

}  // namespace
}  // namespace sarvik

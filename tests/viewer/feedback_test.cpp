/*
 * Sends the feedback form to the test server and saves it to a fake file, then looks through both
 * for passwords. The dashboard carries the word "secret" in several places, so a single search of
 * the markup shows whether one got through.
 */
#include "host/archive.h"
#include "platform/fake_files.h"
#include "runtime/settings/settings.h"
#include "toolkit/display.h"
#include "viewer/viewer_test.h"

namespace sarvik {
namespace {

TEST_F(ViewerTest, FeedbackIsPostedOrSavedWithoutPasswords) {
  FakeFiles files;
  // The secret stands in a link's user part and query, in attributes named for passwords, and in
  // the value of an element whose name says password.
  server.setFile("kvml/overview.kvml", R"(<mx:Canvas xmlns:mx="http://www.orvalt.com/kvml/mx">
    <mx:Label toolTip="http://u:secret@a/?pwd=secret" dbPassword="secret" name="password" value="secret"/>
    <mx:Label auth="secret"/>
  </mx:Canvas>)");
  SarvikSettings::feedbackServer = "http://" + server.address();
  start();
  logInAs(server.address(), "manager");
  errors.clear();
  auto openForm = [&] {
    Display::instance().key({.code = 'M', .modifiers = {.control = true}});
    wait(100);
    tapText("Send Feedback");
    const Component& form = *PopUps::topmostModal();
    EXPECT_EQ(QSizeF(form.width(), form.height()), QSizeF(1280, 800));
  };
  openForm();
  EXPECT_TRUE(shown("Marcus & Lindqvist Facilities"));
  press(KeyCode::Tab);
  type("m@example.org");
  press(KeyCode::Tab);
  type("Too cold");
  tapText("Send");  // the sample host is no feedback service

  const auto log = server.log();
  const auto post = std::ranges::find(log, "/license/orvaltFeedback.php4", &host::Request::path);
  // The post is read through this iterator, so the test has to stop when there is none.
  ASSERT_NE(post, log.end());
  EXPECT_EQ(post->field("name"), "Too cold{{ticket_type:bug}}");
  EXPECT_TRUE(post->field("commentsText").contains("mailto: m@example.org\n"));
  EXPECT_TRUE(post->field("commentsText").contains("Revision 13227\n"));
  EXPECT_EQ(QImage::fromData(QByteArray::fromBase64(post->field("image").toLatin1())).size(),
            QSize(1280, 800));
  const QByteArray markup = QByteArray::fromBase64(post->field("xml").toLatin1());
  // The attribute itself stays, which shows that the markup was sent and just its value removed.
  EXPECT_TRUE(markup.contains("dbPassword"));
  EXPECT_FALSE(markup.contains("secret"));

  // The fake reports this error but still records the bytes, so one run checks both the message
  // and the archive.
  files.saveError = "The disk is full";
  tapText("Save to file");
  EXPECT_EQ(dismissAlert(), "Error saving feedback.\nError:\nThe disk is full");
  ASSERT_EQ(files.saved.size(), 1u);
  const auto entries = host::filesOfArchive(files.saved[0].bytes);
  ASSERT_EQ(entries.size(), 3u);
  EXPECT_EQ(entries[0].second, markup);
  EXPECT_TRUE(entries[1].second.contains("Subject: Too cold\nType: bug\n\n"));

  // Without a server there is nowhere to send to, so the button is disabled. The sender's address
  // is remembered from the first form.
  SarvikSettings::feedbackServer.clear();
  openForm();
  EXPECT_TRUE(shown("m@example.org"));
  EXPECT_FALSE(shown("Send")->parent()->enabled());
}

}  // namespace

}  // namespace sarvik

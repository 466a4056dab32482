#include <gtest/gtest.h>

#include "connectors/station/kv_authentification.h"
#include "connectors/station/scram_sha256_client.h"
#include "platform/fake_http.h"

namespace sarvik {
namespace {

// The exchange of RFC 7677, and what a false server might make of it.
TEST(ScramLogin, ProvesThePasswordAndBelievesOnlyAServerThatDoesToo) {
  const QString nonce = "rOprNGfwEbeRWgbNEkqO", longer = nonce + "%hvYDpWUa2RaTCAfuxFIlj)hNlF$k0";
  const QString salt = ",s=W22ZaJ0SNY7soEsUEjb6gQ==", good = "r=" + longer + salt + ",i=4096";
  const struct {
    QString first, last;
    bool proven;
    bool mayBeTriedAgain = false;
  } cases[] = {{good, "v=6rriTRBi23WpRR/wtup+mMhUZUn/dB5nLTJRsjl95G4=", true},
               {good, "v=7rriTRBi23WpRR/wtup+mMhUZUn/dB5nLTJRsjl95G4=", false},
               {good, "e=invalid-proof", false},
               {"r=" + nonce + salt + ",i=4096", {}, false},
               {"r=x" + longer + salt + ",i=4096", {}, false},
               {"r=" + longer + salt + ",i=2000000000", {}, false},
               {"<html>", {}, false, true},
               {good, "<html>Back soon", false, true},
               {good, "<html>Wrong password", false}};
  for (const auto& [first, last, proven, mayBeTriedAgain] : cases) {
    FakeHttp http;
    std::optional<std::pair<bool, bool>> outcome;
    const auto client = make<ScramSha256Client>("user", "pencil", nonce.toLatin1());
    client->authenticate("http://plant/login", [&](bool result, const HttpResponse* failure) {
      outcome = {result, failure != nullptr};
    });
    http.last().answer(first);
    ASSERT_EQ(http.calls().size(), last.isNull() ? 1u : 2u) << first.toStdString();
    if (!last.isNull()) {
      EXPECT_TRUE(http.last().request.body.endsWith(",p=dHzbZapWIk4jUhN+Ute9ytag9zjfMHgsqmmiz7AndVQ="));
      http.last().answer(last);
    }
    EXPECT_EQ(outcome, std::pair(proven, mayBeTriedAgain));
  }
}

TEST(TokenLogin, IsJudgedByHeadersAndPageAndRememberedForItsPasswordOnly) {
  const HttpHeader retry{"Location", "/login?niagara_auth_retry"},
      state{"Set-Cookie", "niagara_login_state=1"};
  const struct {
    HttpHeader header;
    QString page;
    bool accepted;
  } cases[] = {{retry, "false", false},
               {state, "<form/>", false},
               {state, "OrvaltViewer.wmod", true},
               {retry, "", true},
               {{}, "<html/>", true}};
  const auto login = make<KvAuthentification>();
  FakeHttp http;
  std::optional<bool> outcome;
  auto attempt = [&](const QString& password) {
    outcome.reset();
    login->authenticateWithNegativeCallback(
        "http://plant:81/login", "anna", password, false, [&] { outcome = true; },
        [&](const HttpResponse*) { outcome = false; });
  };
  for (const auto& [header, page, accepted] : cases) {
    Authentication::forget("http://plant:81");
    attempt("right");
    http.last().answer("no page", 404);
    HttpResponse reply = FakeHttp::text(page);
    reply.headers = {header};
    http.last().answer(reply);
    EXPECT_EQ(outcome, accepted) << page.toStdString();
    EXPECT_EQ(KvAuthentification::isLoggedToHost("plant:81", "anna"), accepted);
  }
  attempt("right");
  EXPECT_EQ(outcome, true);
  attempt("wrong");
  EXPECT_FALSE(outcome.has_value());
  Authentication::forget("http://plant:81");
}

}  // namespace

}  // namespace sarvik

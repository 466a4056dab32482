/*
 * Turns secrets into text that can be stored, and back. The public functions differ only in their
 * key, which is either kept in a file of the user or hashed from a shared text. Both kinds go
 * through seal() and unseal(), which leave the cipher to crypt(). A missing key or a failed step
 * becomes an empty value that is passed up as a null string.
 */
#include "platform/secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <QCryptographicHash>
#include <QFile>
#include <QFileInfo>
#include <QStandardPaths>

#include "platform/private_file.h"

namespace sarvik {

namespace {

// A protected text is the Base64 form of nonce, cipher text and tag of AES-256-GCM.
constexpr int keySize = 32;
constexpr int nonceSize = 12;
// A secret of 10 bytes becomes 12 + 10 + 16 = 38 bytes, or 52 characters of Base64.
constexpr int tagSize = 16;

uchar* data(QByteArray& bytes) {
  return reinterpret_cast<uchar*>(bytes.data());
}

QByteArray randomBytes(int size) {
  QByteArray bytes(size, Qt::Uninitialized);
  return RAND_bytes(data(bytes), size) == 1 ? bytes : QByteArray();
}

// The key of this user on this device, kept apart from the stores. Empty when there is none.
QByteArray readKey(const QString& path) {
  QFile file(path);
  const QByteArray key = file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
  // A file of another length counts as no key at all.
  return key.size() == keySize ? key : QByteArray();
}
QString keyPath() {
  return QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation) + "/key";
}

// Encrypts, or decrypts and checks the tag. Null when that fails.
QByteArray crypt(bool encrypts, const QByteArray& input, QByteArray key, QByteArray nonce, QByteArray& tag) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(),
                                                                          EVP_CIPHER_CTX_free);
  EVP_CIPHER_CTX* context = cipher.get();
  QByteArray output(input.size(), Qt::Uninitialized);
  int size = 0;
  int rest = 0;
  // The order matters: decrypting needs the tag before the final call, which checks it, while
  // encrypting has a tag to fetch only after that call.
  const bool done =
      EVP_CipherInit_ex(context, EVP_aes_256_gcm(), nullptr, data(key), data(nonce), encrypts) == 1 &&
      (encrypts || EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()) == 1) &&
      EVP_CipherUpdate(context, data(output), &size, reinterpret_cast<const uchar*>(input.constData()),
                       int(input.size())) == 1 &&
      EVP_CipherFinal_ex(context, data(output) + size, &rest) == 1 &&
      (!encrypts || EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()) == 1);
  // Decrypted bytes are in the output before the tag is checked, so they must be dropped when the
  // check fails.
  return done ? output : QByteArray();
}

QString seal(const QString& secret, const QByteArray& key) {
  // A new nonce for each text, since GCM must not use one twice under the same key.
  const QByteArray nonce = randomBytes(nonceSize);
  if (key.isEmpty() || nonce.isEmpty()) return {};
  QByteArray tag(tagSize, Qt::Uninitialized);
  const QByteArray cipherText = crypt(true, secret.toUtf8(), key, nonce, tag);
  // Asks for null, not empty: an empty secret has empty cipher text, and its nonce and tag still
  // make 28 bytes.
  return cipherText.isNull() ? QString() : QString::fromLatin1((nonce + cipherText + tag).toBase64());
}

QString unseal(const QString& protectedSecret, const QByteArray& key) {
  const QByteArray bytes = QByteArray::fromBase64(protectedSecret.toLatin1());
  if (key.isEmpty() || bytes.size() < nonceSize + tagSize) return {};
  QByteArray tag = bytes.last(tagSize);
  // Of 38 bytes the first 12 are the nonce and the last 16 the tag, which leaves mid(12, 10) as
  // cipher text.
  const QByteArray secret = crypt(false, bytes.mid(nonceSize, bytes.size() - nonceSize - tagSize), key,
                                  bytes.first(nonceSize), tag);
  return secret.isNull() ? QString() : QString::fromUtf8(secret);
}

QByteArray keyOfText(const QString& text) {
  // Hashing brings a text of any length to the 32 bytes that the cipher needs.
  return text.isEmpty() ? QByteArray() : QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha256);
}

}  // namespace

QString protect(const QString& secret) {
  QByteArray key = readKey(keyPath());
  // A key that can't be read now may be readable later; a new one would void all that it has protected.
  if (const QFileInfo file(keyPath()); !file.exists() || (file.isFile() && file.size() == 0)) {
    key = randomBytes(keySize);
    // The key is stored before it is used, so nothing is sealed under a key that could not be
    // kept.
    if (key.isEmpty() || !writePrivateFile(keyPath(), key)) return {};
  }
  return seal(secret, key);
}

QString unprotect(const QString& protectedSecret) {
  return unseal(protectedSecret, readKey(keyPath()));
}

QString protect(const QString& secret, const QString& sharedKey) {
  return seal(secret, keyOfText(sharedKey));
}

QString unprotect(const QString& protectedSecret, const QString& sharedKey) {
  return unseal(protectedSecret, keyOfText(sharedKey));
}

}  // namespace sarvik

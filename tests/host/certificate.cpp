/*
 * Builds a key pair and an X.509 certificate through OpenSSL and hands both out as PEM text. The
 * fields are set first and the signature comes last, because it covers what the certificate holds
 * at that moment. Both PEM writers run through one helper that lends them a memory buffer.
 */
#include "host/certificate.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <QUuid>
#include <memory>

namespace sarvik::host {

template <class Write>
static QByteArray asPem(Write write) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
  write(memory.get());
  char* bytes = nullptr;
  const long size = BIO_get_mem_data(memory.get(), &bytes);
  // The bytes belong to the BIO, so they are copied out before it is freed on return.
  return {bytes, size};
}

Certificate Certificate::make() {
  constexpr long hour = 3600;
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  const std::unique_ptr<X509, decltype(&X509_free)> owned(X509_new(), X509_free);
  X509* x509 = owned.get();
  X509_set_version(x509, X509_VERSION_3);
  ASN1_INTEGER_set(X509_get_serialNumber(x509), 1);
  // Starting an hour back lets a client whose clock runs slightly behind accept the certificate.
  X509_gmtime_adj(X509_getm_notBefore(x509), -hour);
  X509_gmtime_adj(X509_getm_notAfter(x509), 24 * hour);
  X509_set_pubkey(x509, key.get());
  const QByteArray name = "Sample host " + QUuid::createUuid().toByteArray(QUuid::Id128);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>(name.constData()), -1, -1, 0);
  // An issuer equal to the subject marks it as self-signed.
  X509_set_issuer_name(x509, X509_get_subject_name(x509));
  X509_EXTENSION* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
  X509_add_ext(x509, address, -1);
  X509_EXTENSION_free(address);
  X509_sign(x509, key.get(), EVP_sha256());
  return {asPem([&](BIO* to) { PEM_write_bio_X509(to, x509); }), asPem([&](BIO* to) {
            PEM_write_bio_PrivateKey(to, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

}  // namespace sarvik::host

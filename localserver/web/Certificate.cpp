#include "localserver/web/Certificate.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <stdexcept>

namespace localserver {
namespace {

constexpr long kDay = 24 * 60 * 60;

void check(bool done) {
    if (!done) throw std::runtime_error("no certificate could be made");
}

}  // namespace

Certificate::Certificate() : key(EVP_EC_gen("P-256")), certificate(X509_new()) {
    X509* x509 = certificate.get();
    check(key && x509);
    X509_set_version(x509, X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(x509), 1);
    X509_gmtime_adj(X509_getm_notBefore(x509), -kDay);
    X509_gmtime_adj(X509_getm_notAfter(x509), 30 * kDay);
    const auto* name = reinterpret_cast<const unsigned char*>("localserver");
    X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "CN", MBSTRING_ASC, name, -1, -1, 0);
    X509_set_issuer_name(x509, X509_get_subject_name(x509));
    const std::unique_ptr<X509_EXTENSION, OpensslDelete<X509_EXTENSION_free>> address(
        X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1"));
    check(X509_add_ext(x509, address.get(), -1));
    check(X509_set_pubkey(x509, key.get()));
    check(X509_sign(x509, key.get(), EVP_sha256()));
}

std::string Certificate::pem() const {
    const std::unique_ptr<BIO, OpensslDelete<BIO_free_all>> out(BIO_new(BIO_s_mem()));
    check(PEM_write_bio_X509(out.get(), certificate.get()));
    char* text = nullptr;
    const long length = BIO_get_mem_data(out.get(), &text);
    return {text, static_cast<std::size_t>(length)};
}

}  // namespace localserver

// A certificate for this machine, made by itself: nobody trusts it who has not been given its PEM text.
#pragma once

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <string>

namespace localserver {

template <auto destroy>
struct OpensslDelete {
    template <class T>
    void operator()(T* object) const {
        destroy(object);
    }
};
using PrivateKey = std::unique_ptr<EVP_PKEY, OpensslDelete<EVP_PKEY_free>>;

struct Certificate {
    Certificate();
    std::string pem() const;

    PrivateKey key;
    std::unique_ptr<X509, OpensslDelete<X509_free>> certificate;
};

}  // namespace localserver

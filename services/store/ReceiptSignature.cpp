/*
 * Checks and makes RSA signatures of receipt texts with OpenSSL. ReceiptSigner makes a key pair
 * when it is built, gives out the public half and signs with the private one;
 * ReceiptSignature::IsGood needs only the public key, the text and the signature. Both sides use
 * the same Digest, without which no signature would match.
 */
#include "services/store/ReceiptSignature.h"

#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include "engine/core/Error.h"
#include "framework/utils/EncodingUtils.h"

namespace Services {

using Tarvik::EncodingUtils;

namespace {

struct Free {
    void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
    void operator()(EVP_MD_CTX* context) const { EVP_MD_CTX_free(context); }
};
using Key = std::unique_ptr<EVP_PKEY, Free>;
using Context = std::unique_ptr<EVP_MD_CTX, Free>;
using Bytes = std::vector<unsigned char>;

Bytes FromBase64(const std::string& text) {
    // Text that yields no bytes becomes an empty result, which IsGood turns down.
    const std::string bytes = EncodingUtils::BytesFromBase64(text).value_or("");
    return {bytes.begin(), bytes.end()};
}
std::string ToBase64(const Bytes& bytes) {
    // The length is passed along because the bytes may contain zeros.
    return EncodingUtils::StringToBase64({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

}  // namespace

// The store signs receipts with SHA-1.
static const EVP_MD* Digest() {
    return EVP_sha1();
}

bool ReceiptSignature::IsGood(const std::string& publicKey, const std::string& receipt,
                              const std::string& signature) {
    const Bytes keyBytes = FromBase64(publicKey), signed_ = FromBase64(signature);
    if (keyBytes.empty() || signed_.empty()) return false;
    // d2i_PUBKEY moves the pointer it is given, so it gets one of its own. It returns null for
    // bytes that aren't a public key.
    const unsigned char* at = keyBytes.data();
    const Key key(d2i_PUBKEY(nullptr, &at, static_cast<long>(keyBytes.size())));
    const Context context(EVP_MD_CTX_new());
    // Only 1 means a match. OpenSSL returns 0 or a negative number otherwise, and a negative one
    // would count as true without the comparison.
    return key && context &&
           EVP_DigestVerifyInit(context.get(), nullptr, Digest(), nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), signed_.data(), signed_.size(),
                            reinterpret_cast<const unsigned char*>(receipt.data()), receipt.size()) == 1;
}

struct ReceiptSigner::Keys {
    Key Pair{EVP_RSA_gen(2048)};
};

ReceiptSigner::ReceiptSigner() : _keys(std::make_unique<Keys>()) {
    if (!_keys->Pair) throw Engine::Error("There are no keys to sign receipts with");
}
// Defined here because unique_ptr can delete Keys only where the type is complete.
ReceiptSigner::~ReceiptSigner() = default;

std::string ReceiptSigner::PublicKey() const {
    // The first call only tells the length, and the second writes the bytes and moves `at` past
    // them.
    Bytes bytes(static_cast<size_t>(i2d_PUBKEY(_keys->Pair.get(), nullptr)));
    unsigned char* at = bytes.data();
    i2d_PUBKEY(_keys->Pair.get(), &at);
    return ToBase64(bytes);
}

std::string ReceiptSigner::Sign(const std::string& receipt) const {
    const Context context(EVP_MD_CTX_new());
    const auto* text = reinterpret_cast<const unsigned char*>(receipt.data());
    size_t size = 0;
    bool isGood = context &&
                  EVP_DigestSignInit(context.get(), nullptr, Digest(), nullptr, _keys->Pair.get()) == 1 &&
                  EVP_DigestSign(context.get(), nullptr, &size, text, receipt.size()) == 1;
    // The call without a buffer has given the largest possible size, 256 bytes for a 2048-bit key.
    // The next one sets the size really used, to which the signature is then cut.
    Bytes signature(size);
    isGood = isGood && EVP_DigestSign(context.get(), signature.data(), &size, text, receipt.size()) == 1;
    if (!isGood) throw Engine::Error("A receipt can't be signed");
    signature.resize(size);
    return ToBase64(signature);
}

}  // namespace Services

// Whether a receipt comes from the store: that alone can sign what its public key opens. Keys and signatures are Base64.
#pragma once

#include <memory>
#include <string>

namespace Services {

struct ReceiptSignature {
    static bool IsGood(const std::string& publicKey, const std::string& receipt,
                       const std::string& signature);
};

// The other side, for stand-ins: a pair of keys that lasts as long as this.
class ReceiptSigner {
public:
    ReceiptSigner();
    ~ReceiptSigner();
    std::string PublicKey() const;
    std::string Sign(const std::string& receipt) const;

private:
    struct Keys;
    std::unique_ptr<Keys> _keys;
};

}  // namespace Services

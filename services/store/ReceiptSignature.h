// Checks and makes the signatures of purchase receipts. Keys and signatures are Base64.
#pragma once

#include <memory>
#include <string>

namespace Services {

struct ReceiptSignature {
    static bool IsGood(const std::string& publicKey, const std::string& receipt,
                       const std::string& signature);
};

// Each signer has a new pair of keys.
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

/*
 * Signs purchases with a key from the folder and reads receipts, which are JSON texts nested in
 * one another: the receipt has a Payload, and that has the purchase and its signature.
 */
#include "server/hosts/StoreKey.h"

#include <boost/json/parse.hpp>

#include "server/hosts/Signature.h"

namespace world {
namespace {

// A text in a JSON object; empty where there is none.
std::string member(const std::string& object, const char* key) {
    boost::json::error_code error;
    // With an error code, parse doesn't throw at a broken text but gives null, which is no object.
    boost::json::value read = boost::json::parse(object, error);
    const auto* value = read.is_object() ? read.get_object().if_contains(key) : nullptr;
    return value && value->is_string() ? std::string(value->get_string()) : "";
}

}  // namespace

StoreKey::StoreKey(const std::string& folder) : mKey(Signature::keyIn(folder + "/store.key")) {}

std::string StoreKey::operator()(const std::string& purchase) const {
    return Signature::of(purchase, mKey);
}

std::optional<StoreKey::Purchase> StoreKey::read(const std::string& receipt) const {
    std::string payload = member(receipt, "Payload"), purchase = member(payload, "purchase");
    // The signature is of the purchase's exact text, so it is checked before that text is parsed
    // and never against a rewritten one.
    if (!Signature::isSame(member(payload, "signature"), (*this)(purchase))) return std::nullopt;
    return Purchase{member(purchase, "id"), member(purchase, "productId")};
}

}  // namespace world

/*
 * Gives each record type a lookup of its fields by key, and containers a type without fields.
 */
#include "devtools/earlier/IDataPool.h"

namespace game::earlier {

RecordType::RecordType(Create create, std::vector<Field> given)
    : create(create), fields(std::move(given)) {
    // The map points into the member `fields`, not into `given`. That vector is const and the type
    // cannot be copied, so the pointers last. Of two equal names, the first is found.
    for (const Field& field : fields) mByName.emplace(field.name, &field);
}

const Field* RecordType::find(std::string_view name) const {
    auto found = mByName.find(name);
    return found == mByName.end() ? nullptr : found->second;
}

const RecordType& IKVMAccess::recordType() const {
    static const RecordType none(nullptr, {});
    return none;
}

}  // namespace game::earlier

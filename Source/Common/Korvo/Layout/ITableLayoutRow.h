// A row of a table, for whoever made it and wants it gone.
#pragma once

namespace Korvo::Layout {

class ITableLayoutRow {
public:
    virtual void Remove() = 0; // deletes the row with its cells
    virtual ~ITableLayoutRow() = default;
};

} // namespace Korvo::Layout

#pragma once

// A map's value for a key, or an empty value when the key is missing: looking up never inserts.
template <class Map>
const typename Map::mapped_type& valueAt(const Map& map, const typename Map::key_type& key)
{
    static const typename Map::mapped_type empty{};
    const auto found = map.find(key);
    return found == map.end() ? empty : found->second;
}

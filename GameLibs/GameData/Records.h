#pragma once

// What a map holds under a key. Where it has none, something empty: looking up never inserts.
template <class Map>
const typename Map::mapped_type& valueAt(const Map& map, const typename Map::key_type& key)
{
    static const typename Map::mapped_type empty{};
    const auto found = map.find(key);
    return found == map.end() ? empty : found->second;
}

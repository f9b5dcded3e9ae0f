// Only the depth of a planet: lines vanish behind it.
#queue 3010
#write none
#depth on
#fragment
void main() {}

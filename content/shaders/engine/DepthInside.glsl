// For solid things when only their distance counts.
#write none
#cull front
#fragment
void main() {}

// For solid things when only their distance counts.
#write none
#fragment
void main() {}
